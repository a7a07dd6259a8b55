import { CalendarState } from '#core/state/slices/calendar';

type Filters = Pick<
  CalendarState,
  'categoryIds' | 'locationIds' | 'clientIds' | 'isFullCategory' | 'isFullLocation' | 'isFullClient'
>;

/** A filter that selects nothing, or everything, filters nothing. */
export function isFullFilter(selected: readonly string[] | null | undefined, all?: readonly unknown[] | null): boolean {
  return !Array.isArray(selected) || !selected.length || selected.length === (all?.length ?? 0);
}

/** The filters as the service takes them. A full one is left out. */
export function calendarFilters(filters: Filters) {
  return {
    ...(!filters.isFullCategory && { cats: filters.categoryIds }),
    ...(!filters.isFullLocation && { locs: filters.locationIds }),
    ...(!filters.isFullClient && { clients: filters.clientIds }),
  };
}
