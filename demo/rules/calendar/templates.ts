/*
 * Shapes stored templates into answers and picks the price of a session for a client. Both answers
 * repeat the booking restrictions under shorter names, but in different forms, so the two are not
 * interchangeable.
 */
import type { BusinessRecord } from '../../records/business';
import type { ClassTemplateRecord, SessionTemplateRecord } from '../../records/calendar';
import type { Db } from '../../records/db';
import type { ClientRecord } from '../../records/people';

/**
 * `business_id` is taken out here so that the spread does not pass it on.
 */
export function classTemplateAnswer({ business_id, ...template }: ClassTemplateRecord) {
  return {
    ...template,
    restriction: template.restrict_booking_opts,
    packages: template.restrict_booking_package_ids,
    memberships: template.restrict_booking_membership_ids,
  };
}

/** A client may have a price of its own, which then stands beside that of the template. */
export function sessionTemplateAnswer(
  db: Db,
  { client_area_settings }: BusinessRecord,
  { business_id, ...template }: SessionTemplateRecord,
  client?: ClientRecord,
) {
  const { restrict_booking_opts, restrict_booking_package_ids, restrict_booking_membership_ids } = template;
  // The stored `none` goes out as an empty text here, while the class answer passes it on
  // unchanged.
  const restriction = restrict_booking_opts === 'none' ? '' : restrict_booking_opts;
  // `packages` and `memberships` are JSON texts here, not lists. In `online_booking_restrictions`
  // they are names, and ids without a record drop out.
  return {
    ...template,
    use_default_cost: client && client_area_settings.use_client_default_session_cost ? 1 : 0,
    default_session_cost: client?.default_session_cost ?? '',
    restriction,
    packages: JSON.stringify(restrict_booking_package_ids),
    memberships: JSON.stringify(restrict_booking_membership_ids),
    online_booking_restrictions: {
      restriction,
      packages: restrict_booking_package_ids.flatMap((id) => db.packages.get(id) ?? []).map(({ name }) => ({ name })),
      memberships: restrict_booking_membership_ids
        .flatMap((id) => db.memberships.get(id) ?? [])
        .map(({ name }) => ({ name })),
    },
  };
}

/** What a client pays for a template: the own price comes first where the business wants it so. */
export function templatePrice(
  { client_area_settings }: BusinessRecord,
  { cost }: SessionTemplateRecord,
  client: ClientRecord,
) {
  // An empty own price counts as 0 and gives way to the template: 40 against a cost of 55 gives
  // 40, but 0 gives 55.
  const own = client_area_settings.use_client_default_session_cost ? Number(client.default_session_cost) : 0;
  return own > 0 ? client.default_session_cost : cost;
}
