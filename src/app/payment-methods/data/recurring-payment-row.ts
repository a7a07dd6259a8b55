/*
 * Turns a schedule record, whose state is partly hidden in HTML texts, into a row with plain texts
 * and one flag per action. The name is split into lines: the first is the name itself, and the
 * others are notes about a membership or a state. The pause text is read separately, and both feed
 * the status shown and the actions permitted.
 */
import { isSet } from '#core/format/checks';
import { withoutTags } from '#core/format/plain-text';
import { RecurringPaymentRecord, RecurringPaymentRow } from '#core/models/payments/recurring-payment';
import { withFlags } from '#core/models/record';
import { toBoolean } from '#core/models/value-parsers';

const LINKED = 'linked to membership';
/** Stands in the text of a pause whose settings can still be changed. */
const CHANGE_LINK = '<a class="change_reccuring_record"';

export function toRecurringPaymentRow(record: RecurringPaymentRecord): RecurringPaymentRow {
  const { status } = record;
  const { mode, is_paused, future_pause } = record.actions ?? {};
  const pause = record.pause_info_params ?? {};
  const hasFuturePause = isSet(future_pause);
  const [name = '', ...notes] = linesOf(record.name);
  // Without a status no link is reported, even if a note mentions one.
  const linked = (status && notes.find((note) => note.includes(LINKED))) || '';
  // Looked for in the raw HTML, because the icon is a tag and is gone once the text is plain.
  const hasFailedPayment = !!record.name?.includes('glyphicon-exclamation-sign');
  const isToBePaused = linked.includes('will be paused');

  // `changeLink` is undefined unless the link occurs in the text, so its presence tells a pause
  // that can still be changed from one that can only be resumed.
  const [pauseText = '', changeLink] = (pause.paused_until || '').split(CHANGE_LINK);
  const isPaused = pauseText.includes('paused');
  const isPauseAhead = isPaused && changeLink !== undefined;
  const state = notes.find((note) => note && !note.includes(LINKED)) ?? '';
  // `paused (until 29 May, 2024)` becomes `until 29 May, 2024`; the brackets return when it is
  // joined with the state.
  const until = plain(pauseText).replace(/^paused *\(?|\)$/g, '');

  return {
    ...record,
    name,
    actions: record.actions && withFlags(record.actions),
    nameDisplay: [name, record.amount].filter(Boolean).join(' | '),
    date: plain(record.date),
    term: plain(record.term),
    pause_info_params: { ...pause, will_be_paused: inBrackets(plain(pause.will_be_paused || '')) },
    paymentStatus: isPaused ? inBrackets([state, until].filter(Boolean).join(', ')) : state,
    linkedText: linked && inBrackets(linked.includes('paused') && !isToBePaused ? `${LINKED}, paused` : LINKED),
    willBePausedText: isToBePaused ? linked.replace(LINKED, '').replace(/^\(? *|\)$/g, '') : '',
    isPaused,
    isFailed: !!status && hasFailedPayment,
    hasFailedPayment,
    isAllowEdit: status === 'edit',
    isAllowDelete: !status && mode === 'delete',
    isAllowCancel: !!status && mode === 'cancel',
    isAllowPauseOption: isPauseAhead || (!!status && hasFuturePause),
    isAllowPause: !!status && !!mode && !hasFuturePause && !toBoolean(is_paused),
    isAllowResume: !!status && toBoolean(is_paused) && !isPauseAhead,
  };
}

/** The lines of an HTML text, without its tags. */
function linesOf(html: string | null): string[] {
  // White space is collapsed before the tags go, so line breaks of the source don't count as lines
  // of the text.
  return withoutTags(html?.replace(/\s+/g, ' '))
    .split('\n')
    .map((line) => line.trim());
}

const plain = (html: string | null) => linesOf(html).join(' ').trim();
/**
 * An empty text stays empty instead of becoming `()`.
 */
const inBrackets = (text: string) => text && `(${text})`;
