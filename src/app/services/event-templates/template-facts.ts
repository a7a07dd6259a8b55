import { isUnlimited } from '#core/format/checks';
import { counted } from '#core/format/words';
import { ClassTemplate } from '#core/models/calendar/class-template';
import { Event } from '#core/models/calendar/event';
import { EventTemplate } from '#core/state/slices/services';
import { Fact } from '#core/ui/display/facts';

/** The duration, and the spaces of a class. */
export function sizeFacts(template: EventTemplate): Fact[] {
  if (!(template instanceof ClassTemplate)) return [{ label: 'Duration', value: `${template.duration / 60} minutes` }];
  const minutes = Math.floor(template.duration / 60);
  return [
    { label: 'Duration', value: counted(minutes, 'minute') },
    { label: 'Spaces', value: isUnlimited(template.max_number) ? Event.UNLIMITED_TITLE : template.max_number },
  ];
}

/** Of templates with the same order, the one received last comes first. */
export const inListOrder = (templates: readonly EventTemplate[]) =>
  templates.toReversed().sort((a, b) => (Number(a.order) || 0) - (Number(b.order) || 0));
