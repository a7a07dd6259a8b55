import type { BaseSample } from '../base';

/** Notes of each look: one with formatting, and one too long to be shown whole. */
export function addClientProfileSample({ db, clock, clients: { gina } }: BaseSample) {
  const weeks = Array.from({ length: 16 }, (_, index) => `Week ${index + 1}: squat 3 × 8 at ${30 + 2.5 * index} kg`);
  const notes = [weeks.join('\n'), '<p><b>Shoulder:</b> no overhead work until the physio agrees.</p>'];
  notes.forEach((note_body, index) =>
    db.client_notes.add({ client_id: gina.id, created_date: clock.day(7 * index - 9), note_body, deleted: 0 }),
  );
  gina.important_notes = 'Sore right shoulder';
  return {};
}
