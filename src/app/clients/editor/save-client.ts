import { inject } from '@angular/core';
import { ClientService } from '#core/data/client.service';
import { FileService } from '#core/ui/pickers/file.service';
import { isSameId } from '#core/base/records-by-id';
import { Deed } from '#core/feedback/doubts.service';
import { injectRun, Step } from '#core/feedback/run';
import { isTrue } from '#core/format/checks';
import { pick } from '#core/format/objects';
import { PhotoAction } from '#core/models/account/photo-action';
import { Client, CustomField } from '#core/models/clients/client';
import { Draft } from '#core/feedback/draft';
import { ApiReply, judge, Refused } from '#core/models/api-reply';
import { StateService } from '#core/state/state.service';
import { ClientGroupsService } from '../data/client-groups.service';
import { ClientLoginService } from '../data/client-login.service';
import { BILLING_FIELDS, ClientRecord, GOAL_FIELDS } from '../data/client-record';
import { clientPayload, withStoredFields } from './client-payload';

const deedOf = ({ id, savedId }: ClientRecord) => !(id || savedId) && (['new client'] as const);

/** The e-mail that comes with a save. The same deeds as of the buttons in `login-mail.widget.ts`. */
function mailOf(client: ClientRecord, id = client.id || client.savedId): Deed | false {
  if (!client.isSetLogin) return false;
  if (client.isSendActivationEmail) return ['activation email', id];
  return !!client.isSendResetPasswordEmail && ['password reset email', id];
}

type Settle = (fields: Partial<ClientRecord>) => unknown;

interface SaveOptions {
  readonly hasQrCode: boolean;
  /** The custom fields of the whole business, when they were edited. */
  readonly fields: () => readonly CustomField[] | undefined;
  /** Whether the saved client becomes the managed one, who may be another. */
  readonly isManaged: () => boolean;
  /** Called with the id when everything was saved. */
  readonly next: (id: string) => unknown;
}

/**
 * Saves a checked client: the record, then groups and activation e-mail, then goals and billing address. What fails after
 * the record is named, and saving again repeats it.
 */
export function injectSaveClient() {
  const clientService = inject(ClientService);
  const fileService = inject(FileService);
  const groupsService = inject(ClientGroupsService);
  const loginService = inject(ClientLoginService);
  const run = injectRun();
  const state = inject(StateService);

  async function save(draft: Draft<ClientRecord>, { next, ...options }: SaveOptions): Promise<void> {
    const [{ id }, once] = [draft.record(), deedOf(draft.record())];
    /** What must not be done again if the rest fails. */
    const settle = (fields: Partial<ClientRecord>) => Object.assign(draft.record(), fields);
    await draft.save({
      once,
      send: (client) => saveAll(client, settle, options),
      done: id ? 'Client has been changed' : 'Client has been added',
      next,
    });
  }

  async function saveAll(
    client: ClientRecord,
    settle: Settle,
    { hasQrCode, fields, isManaged }: Omit<SaveOptions, 'next'>,
  ): Promise<ApiReply<string> | undefined> {
    const customFields = fields();
    const reply = await clientService.save(clientPayload(client, hasQrCode, customFields));
    const verdict = judge(reply, ({ new_client }) => new_client);
    if (verdict.is === 'ended') return undefined;
    if (verdict.is === 'refused')
      throw new Refused(verdict.error || (client.id ? 'Unable to edit client' : 'Unable to add client'));

    const { new_client, old_id, new_id } = verdict.data;
    const accepted = new Client({ id: old_id || new_id, ...new_client });
    const id = old_id || new_id || accepted.id;
    settle({ savedId: id });
    accepted.custom_fields = withStoredFields(customFields ?? client.custom_fields, accepted.custom_fields);
    const failed = await saveRest(client, id, accepted, settle);
    if (!failed) return undefined;

    const { management } = state.clientsState;
    await clientService.updateInStorage(accepted);
    management.markStale();
    if (isManaged() || isSameId(management.currentItem?.id, id)) clientService.refreshCurrentClientManage(accepted);
    if (!failed.length) return { result: true, data: id };
    // What got no answer may have been stored all the same.
    await clientService.refreshStorage();
    throw new Refused(`The client was saved, but this may be missing: ${failed.join(', ')}. Please save again.`);
  }

  /** Writes what the server takes into `accepted`, and gives the names of what it did not; nothing when the session ended. */
  async function saveRest(
    client: ClientRecord,
    id: string,
    accepted: Client,
    settle: Settle,
  ): Promise<string[] | undefined> {
    const failed: string[] = [];
    let isEnded = false;
    async function attempt<T>(
      name: string,
      send: () => Promise<ApiReply<T> | undefined>,
      then: (data: T) => unknown,
      { expect, once }: Pick<Step<T>, 'expect' | 'once'> = {},
    ) {
      const outcome = await run.outcome({ once, send, expect, done: null, refused: null });
      if (outcome.is === 'done') then(outcome.data);
      else failed.push(name);
      isEnded ||= outcome.is === 'ended';
    }
    const take = (fields: Partial<Client>) => () => Object.assign(accepted, fields);
    const markSent = () => settle({ isSendActivationEmail: false, isSendResetPasswordEmail: false });

    const { groups_id, isSetLogin, isSendActivationEmail, isSendResetPasswordEmail } = client;
    const groups_ids = groups_id.map((group) => group.id);
    const mail = { expect: 'success', once: mailOf(client, id) } as const;
    await Promise.all([
      attempt('groups', () => groupsService.saveClientGroups({ client_id: id, groups_ids }), take({ groups_id })),
      isSetLogin &&
        isSendActivationEmail &&
        attempt('activation email', () => loginService.sendActivationEmail(id), markSent, mail),
    ]);
    if (isEnded) return undefined;

    const billing = { ...pick(client, BILLING_FIELDS), use_billing_address: isTrue(client.use_billing_address) };
    const isMailed = isSetLogin && isSendResetPasswordEmail;
    await Promise.all([
      attempt('goals and plans', () => clientService.saveExtendFields(client, id), take(pick(client, GOAL_FIELDS))),
      attempt('billing address', () => clientService.saveBilling({ ...billing, cid: id }), take(billing)),
      isMailed &&
        !isSendActivationEmail &&
        attempt('password reset email', () => loginService.sendClientRestorePassword(id, true), markSent, mail),
    ]);
    if (isEnded) return undefined;

    if (client.pendingPhoto && (await uploadPhoto(client, id, accepted, settle)) !== 'done') failed.push('photo');
    return failed;
  }

  const uploadPhoto = (client: ClientRecord, clientId: string, accepted: Client, settle: Settle) =>
    fileService.uploadImage({
      fileUri: client.pendingPhoto,
      action: PhotoAction.SET_CLIENT_MANAGEMENT_AVATAR,
      clientId,
      triggerAvatarChange: (photo, isSaved) => {
        if (!isSaved) return;
        accepted.photo_filename_webpath = photo ?? '';
        settle({ pendingPhoto: '' });
      },
    });

  /** Asks before the busy layer goes up: after a lost answer a new client may exist already. */
  const maySave = async (client: ClientRecord) =>
    (await run.mayRepeat(deedOf(client))) && (await run.mayRepeat(mailOf(client)));

  return { maySave, save };
}
