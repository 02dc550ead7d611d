import { claimList } from '../claims/claim_list';
import { majorClaims } from '../claims/kinds';

claimList('zrx/views/major_claims_list', majorClaims);
