/**
 * Common beginning of the page paths for dispute mediation.
 */
export const folder = 'views/cityservice/legalservice/disputemediation'
