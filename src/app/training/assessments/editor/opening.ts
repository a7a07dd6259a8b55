import { inject } from '@angular/core';
import { ClientService } from '#core/data/client.service';
import { injectRun } from '#core/feedback/run';
import { ToastService } from '#core/feedback/toast.service';
import { splitBirthday } from '#core/format/birthday';
import { formatDate } from '#core/format/dates';
import { toDay } from '#core/format/day';
import { Client } from '#core/models/clients/client';
import { Assessment, AssessmentMeasurement, BODY_FAT_TYPES } from '#core/models/training/assessment';
import { Refused } from '#core/models/api-reply';
import { dataOf } from '#core/state/loaded-state';
import { StateService } from '#core/state/state.service';
import { StorageService } from '#core/storage/storage.service';
import { AssessmentService } from '../assessment.service';

/** Everything that the assessment page needs. */
export interface Opening {
  readonly assessment: Assessment;
  /** The client with the current birthday and gender. */
  readonly person: Client;
  readonly previousAssessment: Assessment | undefined;
  readonly measurements: readonly AssessmentMeasurement[];
  readonly defaultWeightMeasurement: string;
}

export function injectLoadOpening() {
  const assessmentService = inject(AssessmentService);
  const clientService = inject(ClientService);
  const state = inject(StateService);
  const storage = inject(StorageService);
  const run = injectRun();
  const toast = inject(ToastService);

  async function personOf(client: Client): Promise<Client> {
    if (!storage.isClientApp()) return clientService.read(client);
    const { birthday, gender } = state.globalState.user;
    return Object.assign(new Client(client), { gender }, splitBirthday(toDay(birthday)));
  }

  async function previousOf(client: Client): Promise<Assessment | undefined> {
    const record = await run.lookUp(() => assessmentService.getPreviousAssessmentByClientId(client.id), null);
    return record && !Array.isArray(record) && Object.keys(record).length ? new Assessment(record) : undefined;
  }

  /** An empty id opens a new assessment. */
  return async (id: string, client: Client): Promise<Opening> => {
    const [record, person, previousAssessment, measurements, unit] = await Promise.all([
      assessmentService.getById(id),
      personOf(client),
      id ? undefined : previousOf(client),
      // The units can do without their menu.
      assessmentService.getAllMeasurements().catch(toast.failure),
      run.lookUp(() => assessmentService.getDefaultWeightMeasurement(), null),
    ]);
    const stored = new Assessment(dataOf(record));
    // Removed meanwhile: shown as a new one, it would be saved as one.
    if (id && !stored.id) throw new Refused();
    const assessment = stored.with({
      ...(!id && { date: formatDate() }),
      client_id: client.id,
      clientAge: person.age,
      clientGender: person.gender,
      fat_method: stored.fat_method || BODY_FAT_TYPES.JACKSON_POLLOCK,
    });
    return {
      assessment,
      person,
      previousAssessment,
      measurements: measurements ?? [],
      defaultWeightMeasurement: String(unit ?? ''),
    };
  };
}
