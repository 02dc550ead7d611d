import { documentList } from '../documents/document_list';
import { cashReleases } from '../documents/kinds';

documentList('zrx/views/cash_extraction_car_list', cashReleases);
