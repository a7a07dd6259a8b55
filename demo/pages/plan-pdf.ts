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
      const { hapi_token: token = '', [idMember]: id } = context.req.query();
      const call = { db, all: db, body: {}, token, clock, address: (path: string) => path };
      try {
        const file = await write(admit(ANY_USER, call) as ByTrainer | ByClient, id);
        return context.body(file, 200, { 'Content-Type': 'application/pdf' });
      } catch (error) {
        if (error instanceof Refusal || error instanceof SessionExpired) return context.text('Forbidden', 403);
        throw error;
      }
    });

const ANY_USER = trainerOrClient(() => undefined);

function blocksOf(plan: WorkoutRecord): PdfBlock[] {
  const table = (names: readonly string[], rows: readonly (readonly (string | number)[])[]) =>
    rows.length ? { head: ['Set', ...names], rows: rows.map((row, index) => [index + 1, ...row].map(String)) } : '';
  return [
    plan.qz_start_notes,
    ...plan.qz_exercises.flatMap(({ batch_id, name, notes, exercise_sets }) => [
      { heading: `${batch_id}. ${name}` },
      notes,
      table(
        exercise_sets[0]?.map((cell) => cell.name) ?? [],
        exercise_sets.map((row) => row.map((cell) => cell.value)),
      ),
    ]),
    ...plan.legacy_exercises
      .flatMap((exercise) => [exercise, ...exercise.sub_exercises])
      .flatMap(({ name, note, sets }) => [{ heading: name }, note, table(sets.names, sets.values)]),
    plan.qz_end_notes,
  ].filter(Boolean);
}
