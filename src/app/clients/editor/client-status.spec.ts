import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { User } from '#core/models/account/user';
import { Client } from '#core/models/clients/client';
import { StateService } from '#core/state/state.service';
import { injectClientStatus } from './client-status';

const staff = (...rights: string[]) => ({
  trainer_id: '2',
  trainer_permissions: Object.fromEntries(rights.map((right) => [right, 1])),
});

it.each([
  ['the owner', {}, '7', false],
  ['staff', staff('CLIENTS'), '7', false],
  ['staff who may not change it', staff('CLIENTS', 'PREVENT_CHANGING_CLIENT_STATUS'), '7', true],
  ['them, for a new client', staff('CLIENTS', 'PREVENT_CHANGING_CLIENT_STATUS'), '', false],
])('the status of a client is closed to %s: case %#', (_, user, id, isClosed) => {
  TestBed.configureTestingModule({ providers: [provideRouter([])] });
  TestBed.inject(StateService).globalState.user = new User(user);
  const { isDisableChangeStatus } = TestBed.runInInjectionContext(() => injectClientStatus('form'));
  expect(isDisableChangeStatus(new Client({ id }))).toBe(isClosed);
});
