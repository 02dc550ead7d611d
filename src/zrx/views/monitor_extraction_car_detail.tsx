import { documentDetail } from '../documents/document_detail';
import { monitoredReleases } from '../documents/kinds';

documentDetail('zrx/views/monitor_extraction_car_detail', monitoredReleases);
