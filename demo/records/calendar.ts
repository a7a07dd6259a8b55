import type { NewTable } from './db';
import type { Flag, Row } from './table';

export interface EventCategoryRecord extends Row {
  name: string;
  is_class: Flag;
  color: string;
  color_text: string;
}

export interface LocationRecord extends Row {
  name: string;
}

export const calendarTables = (table: NewTable) => ({
  event_categories: table<EventCategoryRecord>(),
  locations: table<LocationRecord>(),
});
