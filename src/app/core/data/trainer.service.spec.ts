import { TestBed } from '@angular/core/testing';
import { serve } from '../../../testing/service';
import { Trainer } from '../models/account/trainer';
import { User } from '../models/account/user';
import { StorageService } from '../storage/storage.service';
import { TrainerService } from './trainer.service';

const staff = [
  { id: '1', first_name: 'Mara', is_owner: 1, is_deactivated: '0' },
  { id: '5', first_name: 'Tom' },
  { id: '6', first_name: 'Old', is_deactivated: '1' },
  { id: '7', first_name: 'Older', is_deactivated: 1 },
];

function open() {
  localStorage.clear();
  const asked = serve({ [Trainer.CODE]: staff });
  return { service: TestBed.inject(TrainerService), storage: TestBed.inject(StorageService), asked };
}

it.each([
  [undefined, 'Mara Tom'],
  [{ isShowAllDeactive: true }, 'Mara Tom Old(deactivated) Older(deactivated)'],
  [{ isShowAssignedDeactive: true, trainerId: '7' }, 'Mara Tom Older(deactivated)'],
])('lists the staff with %j', async (options, names) => {
  const { service } = open();
  const shown = (await service.getAll(options)).map(({ first_name, deactiveStr = '' }) => first_name + deactiveStr);
  expect(shown.join(' ')).toBe(names);
});

it.each([
  ['a staff member', { trainer_id: '5' }, ['Mara', 'New', 'Old', 'Older']],
  ['the owner', { account_owner_trainer_id: '1' }, ['New', 'Tom', 'Old', 'Older']],
])('shows at once how %s is called now, and loses nobody', async (_, user, names) => {
  const { service, storage, asked } = open();
  await service.getAll();
  await service.updateTrainerLoginedInStorage(new User({ ...user, first: 'New' }));
  expect((await storage.get<Trainer[]>(Trainer.CODE))?.map((trainer) => trainer.first_name)).toEqual(names);
  await service.getAll();
  expect(asked).toHaveLength(1);
});

it('reads one member afresh, deactivated or not', async () => {
  const { service, asked } = open();
  await service.getAll();
  expect((await service.getTrainerById('6'))?.first_name).toBe('Old');
  expect(asked).toHaveLength(2);
});
