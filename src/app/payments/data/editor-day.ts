import { parseISO } from 'date-fns';
import { formatDate } from '#core/format/dates';
import { toDay } from '#core/format/day';

/** The day that an editor starts with. An ISO instant counts with its local day, which may differ from the one it names. */
export function editorDay(date: string | undefined): string {
  if (!date) return formatDate();
  return date.endsWith('Z') ? formatDate(parseISO(date)) : toDay(date);
}
