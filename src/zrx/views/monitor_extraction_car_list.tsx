import { documentList } from '../documents/document_list';
import { monitoredReleases } from '../documents/kinds';

documentList('zrx/views/monitor_extraction_car_list', monitoredReleases);
