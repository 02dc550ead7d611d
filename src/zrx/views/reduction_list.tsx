import { documentList } from '../documents/document_list';
import { reductions } from '../documents/kinds';

documentList('zrx/views/reduction_list', reductions);
