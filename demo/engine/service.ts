import { setTimeout as wait } from 'node:timers/promises';
import { Db, recordsOf } from '../records/db';
import { admit } from './access';
import { Action, Body, Call, Refusal, Room, SessionExpired } from './action';
import type { Clock } from './clock';
import { withoutSecrets } from './secrets';
import { inForm, IS_LATE } from './weather';

export type Verb = 'post' | 'get' | 'set' | 'delete' | 'upload';

/** What a test can make of an action; several members work together. */
export interface Steering {
  /** HTTP status to fail with. */
  readonly fail?: number;
  /** Milliseconds before the answer. */
  readonly delay?: number;
  /** The text of a refusal. An empty one refuses by a false `success` alone. */
  readonly refuse?: string;
  /** The work is done, and the answer never arrives. */
  readonly lose?: true;
  /** The session has ended. */
  readonly expire?: true;
  /** How many requests it applies to; without it, all. */
  readonly times?: number;
}

export interface ReceivedRequest {
  readonly verb: Verb;
  readonly action: string;
  /** What was sent, without tokens and passwords. */
  readonly body: Readonly<Record<string, unknown>>;
}

/** An answer without a body: the status says it all. */
export class HttpFailure {
  constructor(readonly status: number) {}
}

const EXPIRED = { error: 'Login session has expired. Please log in again.', error_code: 403 };

/** Answers remote actions from the records; knows nothing of HTTP but the status of a failure. */
export class Service {
  readonly requests: ReceivedRequest[] = [];
  /** What should not happen: actions without an answer, faults of an answer. Browser tests check that it is empty. */
  readonly log: string[] = [];

  private readonly actions: ReadonlyMap<string, readonly Action[]>;
  private readonly steered = new Map<string, Steering & { served: number }>();
  /** Whether the next reload fails, when answers are late. */
  private hasChanged = false;

  constructor(
    readonly db: Db,
    readonly clock: Clock,
    private readonly rooms: readonly Room[],
  ) {
    this.actions = collect(rooms);
  }

  /** An action, in one verb alone ("set event") or in all ("event"); a verb ("set") is every action of its kind. */
  on(action: string, steering: Steering): void {
    this.steered.set(action, { ...steering, served: 0 });
  }

  async answer(verb: Verb, action: string, sent: Body, address: Call['address']): Promise<object | HttpFailure> {
    const { token, ...flat } = sent;
    const body = payloadOf(verb === 'set' ? action : 'get_params', flat);
    this.requests.push({ verb, action, body: withoutSecrets(body) });
    const found = this.formOf(`${verb} ${action}`, body);
    if (!found) {
      this.warn(`NO ANSWER: ${verb} ${action}`);
      return new HttpFailure(404);
    }
    const { delay = IS_LATE ? 400 : 0, fail, expire, refuse, lose } = this.steeringFor(verb, action);
    if (delay) await wait(delay);
    if (fail) return new HttpFailure(fail);
    if (this.hasChanged && this.isReload(verb, action)) {
      this.hasChanged = false;
      return new HttpFailure(503);
    }
    if (refuse === '') return denied(verb, action);

    try {
      if (expire) throw new SessionExpired();
      if (refuse) throw new Refusal(refuse);
      this.catchUp();
      const { db, clock } = this;
      const call = admit(found, { db, all: db, clock, address, body, token: String(token ?? '') });
      const answer = accepted(verb, action, await found.answer(call as never));
      // Some set actions have a form that only reads.
      if (verb !== 'get' && verb !== 'post' && ![body['mode'], body['action']].includes('get'))
        this.hasChanged = IS_LATE;
      // Answers like a gateway that timed out. After a cut connection, a browser may send the request again by itself.
      return lose ? new HttpFailure(504) : { ...answer, result: inForm(answer.result) };
    } catch (reason) {
      if (reason instanceof SessionExpired) return EXPIRED;
      if (reason instanceof Refusal) return refused(verb, action, found, reason);
      this.warn(`FAULT in ${verb} ${action}: ${reason instanceof Error ? reason.stack : String(reason)}`);
      return new HttpFailure(500);
    }
  }

  private formOf(name: string, body: Body): Action | undefined {
    const forms = this.actions.get(name) ?? [];
    const matching = forms.filter((form) => form.when?.(body));
    if (matching.length > 1) this.warn(`SEVERAL FORMS answer ${name}`);
    return matching[0] ?? forms.find((form) => !form.when);
  }

  private catchUp(): void {
    for (const business of this.db.businesses.all()) {
      const db = recordsOf(this.db, business.id);
      for (const room of this.rooms) room.catchUp?.(db, this.clock, business);
    }
  }

  private isReload(verb: Verb, action: string): boolean {
    return verb === 'get' && this.requests.filter((sent) => sent.verb === verb && sent.action === action).length > 1;
  }

  private steeringFor(verb: Verb, action: string): Steering {
    const steering = [`${verb} ${action}`, action, verb]
      .map((name) => this.steered.get(name))
      .find((found) => found && found.served < (found.times ?? Infinity));
    if (steering) steering.served++;
    return steering ?? {};
  }

  private warn(line: string): void {
    this.log.push(line);
    console.error(`\n*** ${line}\n`);
  }
}

/** A set request holds its members under the action's name, a get request sometimes under `get_params`. */
function payloadOf(name: string, { [name]: payload, ...beside }: Body): Body {
  return { ...beside, ...(payload as object) };
}

function accepted(verb: Verb, action: string, member: unknown): { result: unknown; message?: string } {
  if (verb === 'post') return { result: member, message: '' };
  if (verb === 'delete') {
    return member === true ? { result: true } : { result: { [action]: { success: 1 }, success: 1 }, message: action };
  }
  return { result: { [action]: member ?? { success: 1 } }, message: action };
}

function refused(verb: Verb, action: string, { refusal }: Action, { message, member }: Refusal): object {
  if (verb === 'post') return { error: message, message, result: { error: message } };
  const where = refusal ?? (verb === 'set' || verb === 'upload' ? 'member' : 'envelope');
  return where === 'member' ? { result: { [action]: member }, message: action, error: message } : { error: message };
}

function denied(verb: Verb, action: string): object {
  const no = { success: false };
  if (verb === 'post') return { result: no, message: '' };
  return { result: { [action]: no, ...(verb === 'delete' && no) }, message: action };
}

function collect(rooms: readonly Room[]): Map<string, Action[]> {
  const actions = new Map<string, Action[]>();
  for (const room of rooms) {
    for (const verb of ['post', 'get', 'set', 'delete', 'upload'] as const) {
      for (const [name, action] of Object.entries(room[verb] ?? {})) {
        const key = `${verb} ${name}`;
        const forms = [actions.get(key) ?? [], action].flat();
        if (forms.filter((form) => !form.when).length > 1) throw new Error(`Two rooms answer ${key}: use when()`);
        actions.set(key, forms);
      }
    }
  }
  return actions;
}
