/*
 * Builds a function that opens the menu of a client's program and archives or removes the
 * assignment after a confirmation. The services are injected once, so the outer function has to be
 * called in an injection context, while the returned one can be called at any later time.
 */
import { inject } from '@angular/core';
import { injectRun, MAY_BE_DONE } from '#core/feedback/run';
import { WorkoutProgram } from '#core/models/training/workout-program';
import { ApiReply } from '#core/models/api-reply';
import { injectMenu } from '#core/ui/layout/menu';
import { ProgramService } from '../data/program.service';

/** The menu of a client's program: archive it, or remove an archived one. Resolves with whether it changed. */
export function injectAssignedProgramMenu() {
  const openMenu = injectMenu();
  const programService = inject(ProgramService);
  const run = injectRun();

  return async ({ program_name, assign_id, is_archived }: WorkoutProgram, client: object = {}): Promise<boolean> => {
    // A program counts as archived by its own flag or by a filled assign_id on the client. The
    // default of an empty object keeps the "in" test from failing when no client is given.
    const isRemoved = !!is_archived || ('assign_id' in client && !!client.assign_id);
    // Only prepares the action: the question and the request wait until the returned function is
    // called from the menu.
    const attempt = (message: string, done: string, send: (id: string) => Promise<ApiReply | undefined>) => () =>
      run({
        removes: isRemoved,
        ask: { message, no: 'Cancel', yes: 'OK', isLocked: true },
        send: () => send(assign_id),
        done,
        lost: MAY_BE_DONE,
      });
    const archive = attempt(
      'Are you sure you want to archive this program?',
      'Program has been archived',
      programService.setProgramArchive,
    );
    const remove = attempt(
      'Are you sure you want to remove this program assignment?',
      'Program assignment has been removed',
      programService.deleteProgramAssign,
    );
    // Exactly one of the two entries is shown, depending on isRemoved. A menu that yields nothing
    // resolves as false.
    return !!(await openMenu(program_name, [
      { key: 'archive', label: 'Move to Archived', icon: 'checkmark-outline', shown: !isRemoved, attempt: archive },
      { key: 'remove', label: 'Remove', icon: 'trash-outline', isDanger: true, shown: isRemoved, attempt: remove },
    ]));
  };
}
