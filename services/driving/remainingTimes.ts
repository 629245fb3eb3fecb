/*
 * Builds the answer with the driving and resting times of a driver. A `Reached` holds what he has
 * used so far, either from a fixed state or computed from the shifts in his history, and
 * `remainingTimesOf` sets it beside the goals. Values are not capped at their goals, so a state
 * can show a limit that has been passed.
 */
import { pastTrips } from '../activities/ActivityLog';

/**
 * In whole seconds: 4.25 hours become 15300.
 */
const hours = (count: number) => Math.round(count * 3600);

/** The times of a driver in seconds, and the counters in days. */
interface Reached {
  sinceBreak: number;
  onBreak: number;
  today: number;
  amplitude: number;
  week: number;
  fortnight: number;
  daysInRow: number;
  /**
   * Counted against a goal of 2, as `reducedRests` is against 3.
   */
  longDays: number;
  reducedRests: number;
  dailyRest: number;
}

/** States that a test can choose instead of the demo's. */
export const driverStates = {
  fresh: {
    sinceBreak: 0,
    onBreak: hours(0.75),
    today: 0,
    amplitude: 0,
    week: 0,
    fortnight: hours(38),
    daysInRow: 0,
    longDays: 0,
    reducedRests: 0,
    dailyRest: hours(11),
  },
  nearLimit: {
    sinceBreak: hours(4.25),
    onBreak: 0,
    today: hours(8.75),
    amplitude: hours(11),
    week: hours(55),
    fortnight: hours(85),
    daysInRow: 6,
    longDays: 1,
    reducedRests: 3,
    dailyRest: 0,
  },
  overLimit: {
    sinceBreak: hours(4.75),
    onBreak: hours(0.25),
    today: hours(9.5),
    amplitude: hours(13.5),
    week: hours(57),
    fortnight: hours(89),
    daysInRow: 7,
    longDays: 3,
    reducedRests: 4,
    dailyRest: 0,
  },
} satisfies Record<string, Reached>;

/** The state after the shifts in the driver's history. Only breaks that he has registered count. */
export function demoState(): Reached {
  const shifts = pastTrips().map(({ start, end = start, activities }) => {
    // Both start at zero for each shift. Driving two hours, a break and one more hour gives three
    // hours driven, but one since the break. The length of the break does not matter.
    let [driven, sinceBreak] = [0, 0];
    for (const [index, activity] of activities.entries()) {
      const seconds = ((activities[index + 1]?.start ?? end) - activity.start) / 1000;
      if (activity.activityType === 'driving')
        [driven, sinceBreak] = [driven + seconds, sinceBreak + seconds];
      else if (/rest|break/i.test(activity.activityName ?? '')) sinceBreak = 0;
    }
    return { start, driven, sinceBreak };
  });
  // The last shift counts as today's, so the history must contain at least one.
  const today = shifts.at(-1)!;
  const week = shifts.reduce((sum, { driven }) => sum + driven, 0);
  return {
    sinceBreak: today.sinceBreak,
    onBreak: hours(0.25),
    today: today.driven,
    amplitude: Math.floor((Date.now() - today.start) / 1000),
    week,
    fortnight: week + hours(41.5),
    daysInRow: shifts.length,
    longDays: 0,
    reducedRests: 1,
    dailyRest: hours(2),
  };
}

export function remainingTimesOf(reached: Reached) {
  // Takes hours and gives seconds. The weekly rests below are the same in every state.
  const weeklyRest = (actual: number) => ({ totalRestGoal: hours(45), totalRestActual: hours(actual) });
  return {
    continuousDriving: { value: reached.sinceBreak, break: reached.onBreak },
    dailyDriving: { goal: hours(9), value: reached.today },
    dailyAmplitude: { goal: hours(13), value: reached.amplitude },
    weeklyDriving: { goal: hours(56), value: reached.week },
    biweeklyDriving: { goal: hours(90), value: reached.fortnight },
    consecutiveDrivingDays: { goal: 6, value: reached.daysInRow },
    extendedDrivingDays: { goal: 2, value: reached.longDays },
    dailyRest: { goal: hours(11), value: reached.dailyRest },
    reducedRestDays: { goal: 3, value: reached.reducedRests },
    weeklyRest: weeklyRest(0),
    weeklyRestM1: weeklyRest(47.5),
    weeklyRestM2: weeklyRest(31),
    weeklyRestM3: weeklyRest(59),
    weeklyRestM4: weeklyRest(45),
  };
}
