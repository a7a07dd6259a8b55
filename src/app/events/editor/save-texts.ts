/*
 * Builds the wording shown while an event is saved: toasts, questions and notices. Nothing here
 * keeps state or decides what happens next; most texts are worked out from the form's mode, modes
 * or id at the moment of the call, and the caller acts on the answer. Texts with line breaks or
 * bold parts go through the html tag, the others are plain strings.
 */
import { html, Markup } from '#core/format/markup';
import { EventForm } from './event-form';

/** For one event, and for a series. */
const SAVED = {
  class: {
    booked: ['Class has been booked', 'Classes has been booked'],
    changed: ['Class has been changed', 'Classes has been changed'],
  },
  session: {
    booked: ['Session has been booked', 'Sessions has been booked'],
    changed: ['Session has been changed', 'Sessions has been changed'],
  },
} as const;

/**
 * An id in the form means changed, an empty one means booked, so this has to be called before the
 * new id is written into the form. A new class saved as a series reads SAVED.class.booked[1].
 */
export const savedNotice = ({ id, mode }: EventForm, isSeries: boolean): string =>
  SAVED[mode][id ? 'changed' : 'booked'][isSeries ? 1 : 0];

export const DOUBLE_QUESTION = {
  header: 'Are you sure',
  message: html`There is already another event booked in during this time frame. <br />
    Are you sure you want to continue?`,
};

/**
 * Both buttons let the save go on: yes adds update_invoices: 1 to the payload, no adds nothing. An
 * undefined answer ends the save.
 */
export const invoiceQuestion = ({ mode }: EventForm) => ({
  header: 'Invoice & Receipt Settings',
  message: `We detect that you already have generated an invoice related to this ${mode}. Would you like to update the existing invoice with the new change(s), or leave the invoice as is?`,
  yes: 'Update invoice',
  no: 'Leave invoice as is',
  style: 'submit-p10',
});

export const removalQuestion = ({ mode }: EventForm): string =>
  `You have removed the clients listed below from this ${mode} would you also like to send them a cancellation email notification?`;

/**
 * The amount is a fixed 0 because the question is put only when the class rate or the cost is
 * empty or zero.
 */
export const freeQuestion = ({ modes }: EventForm, currencySign: string) => ({
  header: 'Confirm price',
  message: html`Your ${modes} total price is set to <strong>${currencySign}0</strong>, is this okay?`,
});

export const laterClientsQuestion = ({ modes }: EventForm) => ({
  header: `Clients updation for future ${modes}`,
  message: html`Do you also want the "Clients" in this class to replace the client list in the future recurring classes?
    <br />
    <strong>Warning:</strong> we recommend not doing this unless you are sure the client list should be the same for all
    of these future ${modes}`,
  yes: 'Yes, replace clients too',
  no: 'No, leave clients (recommended)',
});

/**
 * Needs at least one flag to be true. With both false it would fall through to the text about
 * added clients, so the caller returns before that.
 */
export function clientChangesNotice(hasLeft: boolean, isAdded: boolean): string {
  if (hasLeft && isAdded) {
    return 'The client list has been changed to the original class. Please check it before saving changes.';
  }
  return hasLeft
    ? 'There are some clients that have left this class. Please check it before saving changes.'
    : 'There are some clients that have been added to this class. Please check it before saving changes.';
}

/** The event itself is saved by then: nobody should book it once more. */
export const notDeductedNotice = ({ mode }: EventForm): Markup =>
  html`The ${mode} has been saved, but the chosen packages or memberships could not be deducted. Please open it again
  and specify them once more.`;
