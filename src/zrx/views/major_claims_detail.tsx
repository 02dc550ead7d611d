import { claimDetail } from '../claims/claim_detail';
import { majorClaims } from '../claims/kinds';

claimDetail('zrx/views/major_claims_detail', majorClaims);
