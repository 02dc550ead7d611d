import { claimFilter } from '../claims/claim_filter';
import { majorClaims } from '../claims/kinds';

claimFilter('zrx/views/claims_filter', majorClaims);
