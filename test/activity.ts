/** An event of a dealer, as the service lists it. */
export const activity = {
  VBILLNO: 'HD1',
  DBEGINDATE: '2026-03-05',
  DENDDATE: '2026-03-06',
  VACTIVITYFORM: '品鉴会',
  VACTIVITYLEVEL: '01',
};
/** What the service says of the event's report: it can be submitted, or withdrawn, or it is too late for both. */
export const canSubmit = { iscansubmit: '1', iscancancel: '0', vFinishState: '00', isUploadDate: '1' };
export const canWithdraw = { iscansubmit: '0', iscancancel: '1', vFinishState: '10', isUploadDate: '1' };
export const tooLate = { iscansubmit: '0', iscancancel: '0', btnname: '已过期限', canceldesc: '不能再更改' };
/** What the list of events hears when a report has changed. */
export const told = {
  id: 'zor/views/market_activity/market_summaryreport_list',
  event: 'updateList',
  detail: { query: true },
};
/** One of the event's photos. */
export const photo = (IMGID: string, more: object) => ({ IMGID, DTSTAMP: '2026-03-05 08:07:00.1', ...more });
