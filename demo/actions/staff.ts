/*
 * Manages the trainers of a business: their records, invitations, pay rates and removal. Nearly
 * everything needs the `PERMISSIONS` right and finds the person through `employeeOf` or a rule
 * that does the work. The exception is the owner's short form, which shares its request with the
 * full one and is told apart by having no first name.
 */
import { Trainer } from '#core/models/account/trainer';
import { Body, owner, Refusal, Room, trainer, when } from '../engine/action';
import { rateHistory, saveRate } from '../rules/accounts/pay-rates';
import { employeeOf, invite, removeStaff, saveStaff } from '../rules/accounts/staff';
import { flag, takeTexts, text } from '../rules/texts';

export const staff: Room = {
  get: {
    [Trainer.TRAINER_RATE_HISTORY]: trainer('PERMISSIONS', ({ db, clock, body }) => {
      // The filters may come wrapped in `get_params` or directly in the body, and both forms are
      // read.
      const { trainer_id, type } = (body.get_params ?? body) as Body;
      return rateHistory(db, clock, text(trainer_id), text(type));
    }),
  },

  set: {
    [Trainer.TRAINER]: [
      when(
        (body) => !('first_name' in body),
        owner(({ user, body }) => {
          // The short form may only change the owner's own record; for anybody else the full form
          // with names is required.
          if (text(body.id) !== user.id) throw new Refusal('Please enter first & last name');
          takeTexts(user, body, ['avatar_color']);
          // The key is taken out first and added back if asked for, so saving twice doesn't list
          // it twice. The other permissions stay as they are, whatever the body says about them.
          const others = user.permissions.filter((key) => key !== 'IS_TRAINER');
          user.permissions = flag((body.permissions as Body | undefined)?.IS_TRAINER)
            ? [...others, 'IS_TRAINER']
            : others;
        }),
      ),
      trainer('PERMISSIONS', (call) => ({ success: 1, id: saveStaff(call).id })),
    ],
    [Trainer.DEACTIVATE_TRAINER]: trainer('PERMISSIONS', ({ db, body }) => {
      employeeOf(db, body.id).is_deactivated = flag(body.is_deactivated);
    }),
    [Trainer.SEND_INVITATION_EMAIL]: trainer('PERMISSIONS', (call) => ({
      success: 1,
      message: `An email has been sent to ${invite(call, employeeOf(call.db, call.body.trainer_id))}`,
    })),
    [Trainer.UPDATE_TRAINER_RATE]: trainer('PERMISSIONS', saveRate),
  },

  delete: {
    [Trainer.TRAINER]: trainer('PERMISSIONS', ({ db, body }) => removeStaff(db, employeeOf(db, body.delete_id))),
  },
};
