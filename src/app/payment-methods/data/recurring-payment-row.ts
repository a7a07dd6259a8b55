import { isSet } from '#core/format/checks';
import { withoutTags } from '#core/format/plain-text';
import { withFlags } from '#core/models/record';
import { toBoolean } from '#core/models/value-parsers';

interface PauseInfo {
  readonly paused_until?: string | false | null;
  readonly will_be_paused?: string | false | null;
  readonly modal_already_paused?: string | false | null;
}

/** A payment schedule as the service lists it. Its texts are HTML, and `name` also holds notes on its state. */
export interface RecurringPaymentRecord {
  readonly id: string;
  readonly name: string;
  readonly date: string;
  readonly amount: string;
  readonly term: string;
  readonly category_id: string;
  /** "edit" while it can be changed; empty once it is over. */
  readonly status: string;
  readonly actions?: {
    readonly mode?: string;
    /** The client may look at its periods. */
    readonly is_active?: unknown;
    readonly is_paused?: unknown;
    readonly future_pause?: unknown;
  } | null;
  readonly pause_info_params?: PauseInfo | null;
  /** Keyed by period. */
  readonly recurring_payments_list?: Readonly<Record<string, unknown>>;
}

/** The schedule as the screens show it: plain texts, and what can be done with it now. */
export interface RecurringPaymentRow extends RecurringPaymentRecord {
  readonly isAllowEdit: boolean;
  readonly isAllowDelete: boolean;
  readonly isAllowCancel: boolean;
  /** A pause is set, and can be changed or removed. */
  readonly isAllowPauseOption: boolean;
  readonly isAllowPause: boolean;
  readonly isAllowResume: boolean;
  readonly isPaused: boolean;
  /** The last charge failed. */
  readonly isFailed: boolean;
  /** The same, also for a schedule that is over. */
  readonly hasFailedPayment: boolean;
  /** The name and the amount. */
  readonly nameDisplay: string;
  readonly paymentStatus: string;
  readonly linkedText: string;
  readonly willBePausedText: string;
}

const LINKED = 'linked to membership';
/** Stands in the text of a pause whose settings can still be changed. */
const CHANGE_LINK = '<a class="change_reccuring_record"';

export function toRecurringPaymentRow(record: RecurringPaymentRecord): RecurringPaymentRow {
  const { status } = record;
  const { mode, is_paused, future_pause } = record.actions ?? {};
  const pause = record.pause_info_params ?? {};
  const hasFuturePause = isSet(future_pause);
  const [name = '', ...notes] = linesOf(record.name);
  const linked = (status && notes.find((note) => note.includes(LINKED))) || '';
  const hasFailedPayment = record.name.includes('glyphicon-exclamation-sign');
  const isToBePaused = linked.includes('will be paused');

  const [pauseText = '', changeLink] = (pause.paused_until || '').split(CHANGE_LINK);
  const isPaused = pauseText.includes('paused');
  const isPauseAhead = isPaused && changeLink !== undefined;
  const state = notes.find((note) => note && !note.includes(LINKED)) ?? '';
  const until = plain(pauseText).replace(/^paused *\(?|\)$/g, '');

  return {
    ...record,
    name,
    actions: record.actions && withFlags(record.actions),
    nameDisplay: record.amount ? `${name} | ${record.amount}` : name,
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
  return withoutTags(html?.replace(/\s+/g, ' '))
    .split('\n')
    .map((line) => line.trim());
}

const plain = (html: string | null) => linesOf(html).join(' ').trim();
const inBrackets = (text: string) => text && `(${text})`;
