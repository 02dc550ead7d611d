import { claimDetail } from '../claims/claim_detail';
import { goodwillClaims } from '../claims/kinds';

claimDetail('zrx/views/goodwill_claims_detail', goodwillClaims);
