import { claimList } from '../claims/claim_list';
import { goodwillClaims } from '../claims/kinds';

claimList('zrx/views/goodwill_claims_list', goodwillClaims);
