import { documentDetail } from '../documents/document_detail';
import { reductions } from '../documents/kinds';

documentDetail('zrx/views/reduction_detail', reductions);
