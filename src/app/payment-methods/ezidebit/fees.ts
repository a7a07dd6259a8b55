import { Fact } from '#core/ui/display/facts';
import { EzidebitSettings } from '#payments/data/gateway-forms';

/** An amount is the server's display text, whose currency sign may be a character reference. */
export const feeFacts = ({ creditCardFees, debitFees }: EzidebitSettings, isCard: boolean): Fact[] =>
  (isCard ? creditCardFees : debitFees).map(({ name, amount }) => ({ label: name, value: amount }));
