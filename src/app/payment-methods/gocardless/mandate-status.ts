/**
 * Turns a mandate's status code into a label and an explanation for display, by way of a fixed
 * table.
 */
const STATUSES = new Map<string, readonly [label: string, explanation: string]>([
  [
    'pending_customer_approval',
    ['Pending customer approval', 'The mandate has not yet been signed by the second customer'],
  ],
  ['pending_submission', ['Pending submission', 'The mandate has not yet been submitted to the customer’s bank']],
  ['submitted', ['Submitted', 'The mandate has been submitted to the customer’s bank but has not been processed yet']],
  ['active', ['Active', 'The mandate has been successfully set up by the customer’s bank']],
  ['failed', ['Failed', 'The mandate could not be created']],
  ['cancelled', ['Cancelled', 'The mandate has been cancelled']],
  ['expired', ['Expired', 'The mandate has expired due to dormancy']],
]);

/** An unknown status is shown as it comes. */
export function mandateStatus(status: string | undefined) {
  // An undefined or empty status gives no result at all, so callers must handle undefined.
  if (!status) return undefined;
  // A code outside the table, say `paused`, gives the label `paused` and an empty explanation.
  const [label, explanation] = STATUSES.get(status) ?? [status, ''];
  return { label, explanation };
}
