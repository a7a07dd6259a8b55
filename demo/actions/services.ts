/*
 * Answers requests about a business's offers and event templates, and turns saved forms and
 * deletions into changes to its tables. Reading needs a trainer but names no right, while saving,
 * sorting and deleting each name the right that belongs to the kind of record. Handlers stay thin:
 * the body is first turned into a record by a rule such as `packageFrom`, then handed to the
 * shared save or remove step. Sorting serves several tables through one request, told apart by the
 * `name` in the body. A small web page shows a single offer to visitors.
 */
import { Hono } from 'hono';
import { html } from 'hono/html';
import { ClassTemplate } from '#core/models/calendar/class-template';
import { SessionTemplate } from '#core/models/calendar/session-template';
import { Membership } from '#core/models/services/membership';
import { Package } from '#core/models/services/package';
import { Product } from '#core/models/services/product';
import { Services } from '#core/models/services/services';
import { Body, Right, Room, trainer, when } from '../engine/action';
import { page } from '../pages/layout';
import { saveClassTemplate, saveSessionTemplate } from '../rules/calendar/template-saving';
import { classTemplateAnswer, sessionTemplateAnswer } from '../rules/calendar/templates';
import { entryOf } from '../rules/named';
import {
  membershipFrom,
  OFFER_RIGHTS,
  offerAnswers,
  packageFrom,
  productFrom,
  removeOffer,
  saveOffer,
} from '../rules/services/offers';
import { byOrder, type Row, type Table } from '../records/table';
import { int, rowsFrom } from '../rules/texts';

/**
 * Each entry pairs a table name in `db` with what a trainer needs in order to sort it. `as const`
 * keeps the names literal, so `db[name]` is typed as a real table, and `satisfies` still checks
 * the rights. Discounts carry the whole list of offer rights instead of a single one. A table left
 * out here has no sort handler.
 */
const SORTED = [
  ['packages', 'PACKAGES'],
  ['memberships', 'MEMBERSHIPS'],
  ['products', 'PRODUCTS'],
  ['session_templates', 'SESSION_TEMPLATES'],
  ['class_templates', 'CLASS_TEMPLATES'],
  ['discounts', Object.values(OFFER_RIGHTS)],
] as const satisfies readonly (readonly [string, Right])[];

/** The catalogue: what is on offer, and the templates of events. */
export const services: Room = {
  get: {
    [Package.GET_ALL_SERVICES_REQUEST]: trainer((call) => offerAnswers(call, 'package')),
    [Membership.GET_ALL_SERVICES_REQUEST]: trainer((call) => offerAnswers(call, 'membership')),
    [Product.GET_ALL_SERVICES_REQUEST]: trainer((call) => offerAnswers(call, 'product')),
    [ClassTemplate.GET_ALL_SERVICES_REQUEST]: trainer(({ db }) => byOrder(db.class_templates).map(classTemplateAnswer)),
    [SessionTemplate.GET_ALL_SERVICES_REQUEST]: trainer(({ db, business }) =>
      byOrder(db.session_templates).map((template) => sessionTemplateAnswer(db, business, template)),
    ),
  },

  set: {
    [Package.SERVICE_REQUEST]: trainer('PACKAGES', ({ db, body }) => saveOffer(db, 'package', body, packageFrom(body))),
    [Membership.SERVICE_REQUEST]: trainer('MEMBERSHIPS', ({ db, body }) =>
      saveOffer(db, 'membership', body, membershipFrom(body)),
    ),
    [Product.SERVICE_REQUEST]: trainer('PRODUCTS', ({ db, body }) =>
      saveOffer(db, 'product', body, productFrom(db, body)),
    ),
    [ClassTemplate.SERVICE_REQUEST]: trainer('CLASS_TEMPLATES', ({ db, body }) => saveClassTemplate(db, body)),
    [SessionTemplate.SERVICE_REQUEST]: trainer('SESSION_TEMPLATES', ({ db, body }) => saveSessionTemplate(db, body)),
    [Services.SET_SORT_ORDER]: SORTED.map(([name, right]) =>
      when(
        { name },
        trainer(right, ({ db, body }) => sort(db[name], body)),
      ),
    ),
  },

  delete: {
    [Package.SERVICE_REQUEST]: trainer('PACKAGES', ({ db, body }) => removeOffer(db, 'package', body.delete_id)),
    [Membership.SERVICE_REQUEST]: trainer('MEMBERSHIPS', ({ db, body }) =>
      removeOffer(db, 'membership', body.delete_id),
    ),
    [Product.SERVICE_REQUEST]: trainer('PRODUCTS', ({ db, body }) => removeOffer(db, 'product', body.delete_id)),
    [ClassTemplate.SERVICE_REQUEST]: trainer('CLASS_TEMPLATES', ({ db: { class_templates }, body }) =>
      class_templates.remove({ id: entryOf(class_templates, body.delete_id).id }),
    ),
    [SessionTemplate.SERVICE_REQUEST]: trainer('SESSION_TEMPLATES', ({ db: { session_templates }, body }) =>
      session_templates.remove({ id: entryOf(session_templates, body.delete_id).id }),
    ),
  },

  pages: {
    // Stands in for an item's page in the business's public web store.
    '/demo/offer': ({ db }) =>
      new Hono().get('/:id', (context) => {
        const id = context.req.param('id');
        // The id is tried as a package, then a membership, then a product, and the first hit is
        // shown.
        const offer = db.packages.get(id) ?? db.memberships.get(id) ?? db.products.get(id);
        // An unknown id and an offer that may not be bought get the same 404 page, so a visitor
        // can't tell one from the other.
        if (!offer?.allow_purchase) return context.html(page('Not on sale', html``), 404);
        return context.html(page(offer.name, html`<p>Sign in to the app to buy this.</p>`));
      }),
  },
};

/** Every record is looked up first, so that a refused order changes nothing. */
function sort(table: Table<Row & { order: number }>, { data }: Body): void {
  // This list is complete before the first write below. If the third of five ids is refused by
  // `entryOf`, the first two rows still have their old order.
  const places = rowsFrom(data).map(({ id, order }) => ({
    row: entryOf(table, id),
    order: int(order),
  }));
  // Rows are changed in place and only those named in the body, so the app has to send each row
  // whose place moves. If an id comes twice, the later number stays.
  for (const { row, order } of places) row.order = order;
}
