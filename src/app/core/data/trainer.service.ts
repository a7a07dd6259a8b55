import { Service } from '@angular/core';
import { listOf, modelsOf } from '../format/lists';
import { Raw } from '../models/record';
import { Trainer, TrainerRate } from '../models/account/trainer';
import { User } from '../models/account/user';
import { ApiActionResult } from '../models/api-reply';
import { ApiService } from '../remote/api.service';
import { dataOf } from '../state/loaded-state';
import { StorageKeys } from '../base/storage-keys';
import { findById, isSameId } from '../base/records-by-id';

interface StaffOptions {
  readonly get_params?: Raw;
  /** Deactivated members too, marked by `deactiveStr`. */
  readonly isShowAllDeactive?: boolean;
  /** Of the deactivated members only `trainerId`, who may still be assigned to something. */
  readonly isShowAssignedDeactive?: boolean;
  readonly trainerId?: string;
}

type StaffTexts = 'avatar_color' | 'first_name' | 'last_name' | 'email' | 'mobile' | 'notes' | 'address';

export interface StaffBody extends Readonly<Record<StaffTexts, string>> {
  /** Null for a new member. */
  readonly id: string | null;
  /** The address before this change. */
  readonly email2: string;
  readonly login_enabled: boolean;
  readonly trainer_password_option: 'send_invitation' | 'set_password';
  readonly password?: string;
  /** The granted keys only. */
  readonly permissions: Readonly<Record<string, 1>>;
  readonly rate?: number;
  readonly percentage_rate: 'fixed' | 'percent';
  readonly salaryFrequency: string;
  /** Both "yyyy-MM-dd". */
  readonly birthday: string | null;
  readonly enrollment_date: string | null;
  /** As in "5 March". */
  readonly birthday_date: string | null;
  readonly birthday_year: string | null;
}

interface OwnerBody extends Pick<StaffBody, 'id' | 'avatar_color'> {
  readonly permissions: { readonly IS_TRAINER: 0 | 1 };
}

type StaffRecord = Raw & { readonly id: string };

interface RateQuestion {
  readonly get_params: { readonly trainer_id: string; readonly type: string };
}

/** The staff of the business, kept for 30 minutes. */
@Service()
export class TrainerService extends ApiService {
  /** Without options only the active staff. */
  async getAll(options: StaffOptions = {}): Promise<Trainer[]> {
    const { get_params, isShowAllDeactive, isShowAssignedDeactive, trainerId } = options;
    const records = await this.read(get_params && { get_params });
    return records.flatMap((record) => {
      const trainer = new Trainer(record);
      if (!trainer.is_deactivated) return trainer;
      if (!isShowAllDeactive && !(isShowAssignedDeactive && isSameId(trainer.id, trainerId))) return [];
      return Object.assign(trainer, { deactiveStr: `(${Trainer.DEACTIVE_TITLE})` });
    });
  }

  async getAllWithDefault(options?: StaffOptions): Promise<Trainer[]> {
    return [new Trainer(Trainer.NO_ASSIGNED_TRAINER), ...(await this.getAll(options))];
  }

  getAllActiveTrainer = (trainers: readonly Trainer[]) => trainers.filter((trainer) => !trainer.is_deactivated);
  getById = (trainers: readonly Trainer[], id: string) => findById(trainers, id);
  getOwnerTrainerId = (trainers: readonly Trainer[]) => trainers.find((trainer) => trainer.is_owner)?.id;

  /** Every member, deactivated ones too, bypassing the cache. A refusal is thrown. */
  async getAllFresh(): Promise<Trainer[]> {
    return modelsOf(Trainer, dataOf(await this.getStored(Trainer.CODE, 0, { get_params: { all: true } }, true)));
  }

  getTrainerById = async (id: string) => findById(await this.getAllFresh(), id);

  /** Shows at once what the signed-in trainer has changed about themselves. */
  updateTrainerLoginedInStorage({ trainer_id, account_owner_trainer_id, first, last, photo }: User): Promise<void> {
    const id = trainer_id || account_owner_trainer_id;
    const changes = { first_name: first, last_name: last, photo };
    return this.patchStorageData<StaffRecord>(Trainer.CODE, (list) =>
      list.map((member) => (isSameId(member.id, id) ? { ...member, ...changes } : member)),
    );
  }

  refreshStorage = () => this.refreshStorageTime(Trainer.CODE);

  deactivateTrainer = (id: string, is_deactivated: 0 | 1) =>
    this.hapiSet<ApiActionResult>(Trainer.DEACTIVATE_TRAINER, { id, is_deactivated });
  deleteTrainer = (id: string) => this.hapiDelete(Trainer.TRAINER, id);
  updateTrainer = (trainer: StaffBody | OwnerBody) =>
    this.hapiSet<ApiActionResult & { readonly id?: string }>(Trainer.TRAINER, trainer);
  sendInvitationEmail = (trainer_id: number) =>
    this.hapiSet<ApiActionResult & { readonly message?: string }>(Trainer.SEND_INVITATION_EMAIL, { trainer_id });
  getTrainerRateHistory = ({ get_params }: RateQuestion) =>
    this.hapiGet<readonly TrainerRate[]>(Trainer.TRAINER_RATE_HISTORY, get_params);
  updateTrainerRate = (rate: TrainerRate) => this.hapiSet<ApiActionResult>(Trainer.UPDATE_TRAINER_RATE, rate);

  private async read(params?: Raw): Promise<readonly StaffRecord[]> {
    const time = StorageKeys.TIME_REFRESH_30MINS;
    const records = await this.getStorageData<StaffRecord[]>(Trainer.CODE, time, params);
    return listOf(records);
  }
}
