/*
 * Turns a workout plan into a PDF for the trainer or client whom a token names. `pdfByToken` is
 * the web side: it reads the query, admits the caller and answers a refusal with 403, but leaves
 * the document to its callback. `planPdf` supplies that callback, which finds the plan and has
 * `blocksOf` flatten it into headings, notes and tables. The query member that holds the id is a
 * parameter, so each address can name its own.
 */
import { Hono } from 'hono';
import { admit } from '../engine/access';
import { ByClient, ByTrainer, Refusal, SessionExpired, Site, trainerOrClient } from '../engine/action';
import type { WorkoutRecord } from '../records/workouts';
import { pdf, PdfBlock } from '../rules/pdf';
import { planFor } from '../rules/training/plans';

/** The PDF of the workout plan whose id is in this member of the query. */
export const planPdf = (idMember: string) =>
  pdfByToken(idMember, (call, id) => {
    const plan = planFor(call, id);
    return pdf(plan.name, blocksOf(plan));
  });

/** A PDF for whoever the query's token names. `write` throws a refusal for a record that is not theirs. */
export const pdfByToken =
  (idMember: string, write: (call: ByTrainer | ByClient, id: unknown) => ReturnType<typeof pdf>) =>
  ({ db, clock }: Site) =>
    new Hono().get('/*', async (context) => {
      // The computed key picks the member that `idMember` names: with "plan_id", the query
      // plan_id=7 gives the id "7".
      const { hapi_token: token = '', [idMember]: id } = context.req.query();
      // Gives a plain GET the shape of an action's call, so that `admit` can judge it by the same
      // rules.
      const call = { db, all: db, body: {}, token, clock, address: (path: string) => path };
      try {
        // The await matters: if the promise were passed on without it, a refusal raised while
        // writing would bypass this catch.
        const file = await write(admit(ANY_USER, call) as ByTrainer | ByClient, id);
        return context.body(file, 200, { 'Content-Type': 'application/pdf' });
      } catch (error) {
        if (error instanceof Refusal || error instanceof SessionExpired) return context.text('Forbidden', 403);
        throw error;
      }
    });

/**
 * The action itself does nothing; `admit` needs it for the rule of who may call. The handler reads
 * it on request, long after the module has loaded, so it may stand below its use.
 */
const ANY_USER = trainerOrClient(() => undefined);

/** Exercises that are done in turns stand together, as "2a" and "2b" under the name of their superset or circuit. */
function blocksOf(plan: WorkoutRecord): PdfBlock[] {
  // Puts the set's number, counted from 1, before its values and turns them into text: a first row
  // of 10 and 50 becomes "1", "10", "50". Without rows the result is an empty string, which the
  // last line of `blocksOf` filters out.
  const table = (names: readonly string[], rows: readonly (readonly (string | number)[])[]) =>
    rows.length ? { head: ['Set', ...names], rows: rows.map((row, index) => [index + 1, ...row].map(String)) } : '';
  const exercise = (number: string, name: string, ...blocks: PdfBlock[]) => [
    { heading: `${number} ${name}` },
    ...blocks,
  ];
  // 97 is the character code of "a", so place 2 and index 1 give "2b".
  const turn = (place: number, index: number) => `${place}${String.fromCharCode(97 + index)}`;

  // Groups keep the order in which their batch_id first appears, and that id is also the printed
  // number. A group of one gets "3." and no superset heading. Column names come from the first set
  // alone, so the other sets must hold the same cells in the same order.
  const batches = [...Map.groupBy(plan.qz_exercises, ({ batch_id }) => batch_id)].flatMap(([place, members]) => [
    ...(members.length > 1 ? [{ heading: `${place}. Superset` }] : []),
    ...members.flatMap(({ name, notes, exercise_sets }, index) =>
      exercise(
        members.length > 1 ? turn(place, index) : `${place}.`,
        name,
        notes,
        table(
          exercise_sets[0]?.map((cell) => cell.name) ?? [],
          exercise_sets.map((row) => row.map((cell) => cell.value)),
        ),
      ),
    ),
  ]);
  // Here groups are nested, not keyed: an entry and its sub_exercises belong together, and the
  // number is the entry's position. The second entry with one sub-exercise gives "2a" and "2b".
  const entries = plan.legacy_exercises.flatMap((entry, at) => {
    const members = [entry, ...entry.sub_exercises];
    const isCircuit = entry.type.startsWith('Circuit');
    const kind = isCircuit ? `Circuit, ${entry.exercises_count} rounds` : 'Superset';
    return [
      ...(members.length > 1 ? [{ heading: `${at + 1}. ${kind}` }] : []),
      ...members.flatMap(({ name, note, sets }, index) =>
        exercise(members.length > 1 ? turn(at + 1, index) : `${at + 1}.`, name, note, table(sets.names, sets.values)),
      ),
    ];
  });
  return [plan.qz_start_notes, ...batches, ...entries, plan.qz_end_notes].filter(Boolean);
}
