/*
 * Fills a business's exercise library with a starting set. A text table is split into tuples when
 * the module loads, and `addExercises` turns them, followed by the caller's own, into full
 * records, once for each library. Type, plane, level and video link are derived from a row's name,
 * pattern, equipment and position. Categories are created first, because every record needs the id
 * of the one for its muscle.
 */
import type { Db } from '../../records/db';
import { BLANK_EXERCISE, FIELD_OPTIONS } from './exercises';

/**
 * The columns of the table below, in order. Rows are read by position, so a new column has to be
 * added here, in every row and where the tuple is unpacked.
 */
type Exercise = readonly [name: string, muscle: string, pattern: string, equipment: string, cue: string];

/**
 * One exercise per line, with a spaced bar between columns, so no cue may contain that separator.
 * `trim` removes the line break after the opening backtick, which would otherwise produce an empty
 * first row. The cast does not check that a row has all five columns.
 */
const EXERCISES = `
Back squat | Quadriceps | Squat | Barbell | Sit between your heels and stand up with the chest tall.
Front squat | Quadriceps | Squat | Barbell | Keep the elbows high so that the bar stays on the shoulders.
Goblet squat | Quadriceps | Squat | Kettlebell | Hold the bell at the chest; the elbows pass inside the knees.
Chair squat | Quadriceps | Squat | Chair | Touch the seat lightly, then stand without using your hands.
Leg press | Quadriceps | Squat | Machine | Lower until the hips begin to curl, and no further.
Wall sit | Quadriceps | Squat | None | Thighs level, back flat on the wall, and keep breathing.
Walking lunge | Quadriceps | Lunge | Dumbbells | Take a long step and let the back knee brush the floor.
Side lunge | Glutes | Lunge | None | Sit into one hip while the other leg stays straight.
Split squat | Quadriceps | Lunge | Dumbbells | Feet on two rails; travel straight down and up.
Step-up | Glutes | Lunge | Box | Let the top leg do all the work.
Deadlift | Hamstrings | Hinge | Barbell | Take the slack out of the bar, then push the floor away.
Romanian deadlift | Hamstrings | Hinge | Barbell | Soft knees, hips back, the bar close to the legs.
Single-leg deadlift | Hamstrings | Hinge | Kettlebell | Reach the free heel to the wall behind you.
Kettlebell swing | Glutes | Hinge | Kettlebell | The hips throw the bell; the arms only steer.
Hip thrust | Glutes | Hinge | Barbell | Chin down, ribs down, and pause at the top.
Glute bridge | Glutes | Hinge | None | Lift until knee, hip and shoulder form a line.
Leg curl | Hamstrings | Pull | Machine | Curl briskly and take three seconds to return.
Calf raise | Calves | Push | Box | Let the heels sink low and rise as high as you can.
Bench press | Chest | Push | Barbell | Shoulder blades tucked; touch the lower chest.
Incline dumbbell press | Chest | Push | Dumbbells | The forearms stay upright from bottom to top.
Push-up | Chest | Push | None | Move in one piece, elbows pointing back.
Wall push-up | Chest | Push | None | Step further from the wall to make it harder.
Cable fly | Chest | Push | Cable | Hug a wide tree and open slowly.
Dip | Arms | Push | Bars | Lean forward a little and stop at a right angle.
Overhead press | Shoulders | Push | Barbell | Squeeze the glutes and bring the head through at the top.
Lateral raise | Shoulders | Pull | Dumbbells | Lead with the elbows, up to shoulder height.
Face pull | Shoulders | Pull | Cable | Pull the rope apart beside your ears.
Band pull-apart | Shoulders | Pull | Band | Long arms, and the shoulders away from the ears.
Pull-up | Back | Pull | Bars | Start from a full hang and bring the chest to the bar.
Lat pulldown | Back | Pull | Machine | Draw the elbows towards your back pockets.
Barbell row | Back | Pull | Barbell | Hold the hinge still and row to the navel.
One-arm dumbbell row | Back | Pull | Dumbbells | Sweep the weight back to the hip.
Seated cable row | Back | Pull | Cable | Sit tall and let the shoulder blades travel.
Biceps curl | Arms | Pull | Dumbbells | The elbows stay beside the ribs.
Hammer curl | Arms | Pull | Dumbbells | Thumbs up, and no swinging.
Triceps pushdown | Arms | Push | Cable | Straighten fully and pause for a beat.
Plank | Abdominals | Brace | None | Push the floor away and tuck the tail under.
Side plank | Abdominals | Brace | None | Stack the feet and keep the hips high.
Dead bug | Abdominals | Brace | None | Breathe out as arm and leg reach away.
Bird dog | Back | Brace | None | Imagine a full cup standing on your lower back.
Hanging knee raise | Abdominals | Brace | Bars | Roll the pelvis up, without a swing.
Cable woodchop | Abdominals | Rotate | Cable | Turn from the back foot and follow the hands with your eyes.
Open book stretch | Back | Rotate | None | Knees together; let the top arm fall open.
Hip circle stretch | Glutes | Rotate | None | Draw the largest slow circle that you can.
Hamstring stretch | Hamstrings | Hinge | None | Tip from the hips until it pulls gently.
Farmer carry | Arms | Gait | Kettlebell | Walk tall with short, quiet steps.
Rowing machine | Back | Gait | Machine | Legs, body, arms, and back in reverse.
Treadmill walk | Calves | Gait | Machine | Let go of the rails and swing the arms.
Hill sprint | Glutes | Gait | None | Drive the knees going up; walk back down.
Skipping | Calves | Gait | Rope | Low hops, turning the rope from the wrists.`
  .trim()
  .split('\n')
  .map((line) => line.split(' | ') as [...Exercise]);

function typeOf(name: string, pattern: string): string {
  // The name is tested before the pattern: 'Open book stretch' has the pattern Rotate, yet becomes
  // 'Mobility' and not 'Core'. Patterns without an entry in the lookup, such as Hinge or Push, end
  // as 'Strength'.
  if (name.endsWith('stretch')) return 'Mobility';
  return { Brace: 'Core', Rotate: 'Core', Gait: 'Conditioning' }[pattern] ?? 'Strength';
}

/** What a business starts with: the same movements in both libraries, followed by its `own`. */
export function addExercises(db: Db, own?: Record<'legacy' | 'qz', readonly Exercise[]>): void {
  // Built outside the loop, so both libraries share one category per muscle. The function does not
  // look for existing rows, so a second call for the same business would add categories and
  // exercises again.
  const categories = new Map(
    FIELD_OPTIONS.qz_primary_muscles.map((name) => [name, db.exercise_categories.add({ name })]),
  );
  for (const is_qz_exercise of [0, 1] as const) {
    // The caller's rows go after the stock rows, so they do not shift the index of a stock
    // exercise. That index decides both the custom flag and the video.
    [...EXERCISES, ...(own?.[is_qz_exercise ? 'qz' : 'legacy'] ?? [])].forEach(
      ([name, muscle, pattern, equipment, cue], index) => {
        const type = typeOf(name, pattern);
        // The pattern Rotate wins over the name, so 'Cable woodchop' is Transverse. Otherwise only
        // the start of the name counts, with its capital: 'Side lunge' and 'Lateral raise' are
        // Frontal, 'Back squat' is Sagittal.
        const plane = pattern === 'Rotate' ? 'Transverse' : /^(Side|Lateral)/.test(name) ? 'Frontal' : 'Sagittal';
        // The index runs on through both lists, so from `EXERCISES.length` upwards a row came from
        // `own`.
        const is_custom_exercise = index < EXERCISES.length ? 0 : 1;
        // In the qz library, custom exercises have a video and stock ones do except at index 4, 9,
        // 14 and so on, which leaves 'Leg press' without. In the legacy library only index 0, 10,
        // 20 and so on have one, beginning with 'Back squat' and 'Deadlift'. Inserting a row into
        // the table therefore changes which of the later exercises have a video.
        const hasVideo = is_qz_exercise ? is_custom_exercise || index % 5 < 4 : index % 10 === 0;
        // The blank values come first so that the keys after them win, and `fields` gets a new
        // object for each record. The lookup of the category expects the muscle to be one of
        // `qz_primary_muscles`; another name, also in `own`, throws here.
        db.exercises.add({
          ...BLANK_EXERCISE,
          name,
          is_qz_exercise,
          is_custom_exercise,
          description: cue,
          video_link: hasVideo ? `https://youtu.be/sample-${name.toLowerCase().replaceAll(' ', '-')}` : '',
          category_id: categories.get(muscle)!.id,
          type,
          equipment,
          level: ['Barbell', 'Bars'].includes(equipment) ? 'Intermediate' : 'Beginner',
          fields: {
            qz_type_of_movement: [type],
            qz_primary_muscles: [muscle],
            qz_movement_patterns: [pattern],
            qz_plan_movements: [plane],
          },
        });
      },
    );
  }
}
