import { ApiReply } from '../../models/api-reply';

export interface Named {
  readonly id: string;
  readonly name: string;
}

type Reply = Promise<ApiReply | undefined>;

/** A list of names that the user adds to, renames and removes: its texts and its requests. */
export interface NameKind {
  /** "Manage product categories" */
  readonly title: string;
  /** One entry in a title, after "Add" or "Edit": "Product Category". */
  readonly titleNoun: string;
  /** One entry at the start of a sentence, before "name" and "has been added": "Product category". */
  readonly noun: string;
  /** One entry after its quoted name in the removal question: "category". */
  readonly shortNoun: string;
  readonly emptyText: string;
  readonly emptyImage?: string;
  readonly addLabel: string;
  readonly load: () => Promise<readonly Named[]>;
  /** Each must answer with `success`. */
  readonly add: (name: string) => Reply;
  readonly rename: (id: string, name: string) => Reply;
  readonly remove: (id: string) => Reply;
}
