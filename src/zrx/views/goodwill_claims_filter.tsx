import { claimFilter } from '../claims/claim_filter';
import { goodwillClaims } from '../claims/kinds';

claimFilter('zrx/views/goodwill_claims_filter', goodwillClaims);
