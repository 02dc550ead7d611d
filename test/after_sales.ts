import { done } from './phone';

/**
 * The after-sales service's reply when all went well: some replies say so in `status`, others in `vStatus`. Its data
 * stand in fields of their own.
 */
export const answered = (more: object = {}) => done(null, null, { vStatus: '1', ...more });
