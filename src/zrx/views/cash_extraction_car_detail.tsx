import { documentDetail } from '../documents/document_detail';
import { cashReleases } from '../documents/kinds';

documentDetail('zrx/views/cash_extraction_car_detail', cashReleases);
