import { Package } from '#core/models/services/package';

/** A membership, package or product of the catalogue, as the server sends it. */
export interface TemplateRecord {
  readonly id: string;
  readonly name: string;
  readonly service_category_id?: string | number | null;
}

export const eventType = (isClass: boolean) => (isClass ? Package.EVENT_CLASSES_TYPE : Package.EVENT_SESSIONS_TYPE);
