import type { DashboardCard } from '@/core/configuration/state/ConfigState';
import { daysDifference, secondsDifferenceToHours } from '@/core/utils/dateTimeUtils';
import { type CardTexts, cardTexts, type LimitType, max, min } from './cardTexts';

interface Progress {
  goal?: number;
  value?: number;
}

interface WeeklyRest {
  totalRestGoal?: number;
  totalRestActual?: number;
}

/** The backend's figures for a driver: times in seconds, counters in days. */
export interface RemainingTimes {
  continuousDriving?: { value?: number; break?: number };
  dailyDriving?: Progress;
  dailyAmplitude?: Progress;
  weeklyDriving?: Progress;
  biweeklyDriving?: Progress;
  consecutiveDrivingDays?: Progress;
  extendedDrivingDays?: Progress;
  dailyRest?: Progress;
  reducedRestDays?: Progress;
  weeklyRest?: WeeklyRest;
  weeklyRestM1?: WeeklyRest;
  weeklyRestM2?: WeeklyRest;
  weeklyRestM3?: WeeklyRest;
  weeklyRestM4?: WeeklyRest;
}

export const strokeColors = { normal: 'info', warning: 'warning', critical: 'error' } as const;

type StrokeColor = (typeof strokeColors)[keyof typeof strokeColors];

/** One legal limit, and the driver's progress towards it. */
export interface ServiceTimeCardData extends CardTexts, LimitType {
  id: DashboardCard;
  /** The limit, at which the ring is full. */
  duration?: number;
  startValue: number;
  /** The amount that the driver has reached. */
  endValue?: number;
  textDivider: boolean;
  /** The limit as text. */
  fixedText: string;
  /** Whether the card counts days. */
  counter: boolean;
  strokeColor: StrokeColor;
  donutType: 'continue' | 'split';
  splitCount: number;
  remaining: string;
  /** Missing after a restart, since the cards are saved as JSON. */
  onComplete?: () => void;
}

/** The cards by their ids, in the order of their tab. */
export type ServiceTimeCards = Partial<Record<DashboardCard, ServiceTimeCardData>>;

export const dateTimeValues = {
  restingTime: 'restingTime',
  dailyRestingTime: 'dailyRestingTime',
  weeklyRestingTime: 'weeklyRestingTime',
  weeklyRestingTimeMinus1: 'weeklyRestingTimeMinus1',
  weeklyRestingTimeMinus2: 'weeklyRestingTimeMinus2',
  weeklyRestingTimeMinus3: 'weeklyRestingTimeMinus3',
  weeklyRestingTimeMinus4: 'weeklyRestingTimeMinus4',
  drivingTime: 'drivingTime',
  dailyDrivingTime: 'dailyDrivingTime',
  weeklyDrivingTime: 'weeklyDrivingTime',
  biWeeklyDrivingTime: 'biWeeklyDrivingTime',
  dailyAmplitude: 'dailyAmplitude',
} as const;

export const dayValues = {
  daysConsecutiveDriving: 'daysConsecutiveDriving',
  daysDrivingMoreThan9Hours: 'daysDrivingMoreThan9Hours',
  daysOfReducedRest: 'daysOfReducedRest',
} as const;

const hour = 3600;
const drivingWithoutBreak = 4.5 * hour;
const breakLength = 0.75 * hour;
const daysOfYear = 366;

/** The time before its limit at which a card begins to warn. */
const warningWindows: Partial<Record<DashboardCard, number>> = {
  drivingTime: hour / 2,
  dailyDrivingTime: hour / 2,
  dailyAmplitude: hour / 2,
  weeklyDrivingTime: 2 * hour,
  biWeeklyDrivingTime: 2 * hour,
};

export function getStrokeColorCode(cardId: DashboardCard, goal?: number, value?: number): StrokeColor {
  const window = cardId in dayValues ? 0 : warningWindows[cardId];
  if (window === undefined || goal === undefined || value === undefined) return strokeColors.normal;
  if (value > goal) return strokeColors.critical;
  return value === goal || value > goal - window ? strokeColors.warning : strokeColors.normal;
}

export function getDrivingTimesData(times?: RemainingTimes): ServiceTimeCards {
  return byId([
    timeCard('drivingTime', max, { goal: drivingWithoutBreak, value: times?.continuousDriving?.value }),
    timeCard('dailyDrivingTime', max, times?.dailyDriving),
    timeCard('dailyAmplitude', max, times?.dailyAmplitude),
    timeCard('weeklyDrivingTime', max, times?.weeklyDriving),
    timeCard('biWeeklyDrivingTime', max, times?.biweeklyDriving),
    dayCard('daysConsecutiveDriving', 6, times?.consecutiveDrivingDays),
    dayCard('daysDrivingMoreThan9Hours', 2, times?.extendedDrivingDays),
  ]);
}

export function getRestingTimesData(times?: RemainingTimes): ServiceTimeCards {
  const week = (rest?: WeeklyRest) => ({ goal: rest?.totalRestGoal, value: rest?.totalRestActual });
  return byId([
    timeCard('restingTime', min, { goal: breakLength, value: times?.continuousDriving?.break }),
    timeCard('dailyRestingTime', min, times?.dailyRest),
    dayCard('daysOfReducedRest', 3, times?.reducedRestDays),
    timeCard('weeklyRestingTime', min, week(times?.weeklyRest)),
    timeCard('weeklyRestingTimeMinus1', min, week(times?.weeklyRestM1)),
    timeCard('weeklyRestingTimeMinus2', min, week(times?.weeklyRestM2)),
    timeCard('weeklyRestingTimeMinus3', min, week(times?.weeklyRestM3)),
    timeCard('weeklyRestingTimeMinus4', min, week(times?.weeklyRestM4)),
  ]);
}

function timeCard(
  id: keyof typeof dateTimeValues,
  type: LimitType,
  progress?: Progress,
): ServiceTimeCardData {
  const amounts = believable(progress, daysOfYear * 24 * hour);
  return {
    ...card(id, amounts, secondsDifferenceToHours),
    ...type,
    counter: false,
    donutType: 'continue',
    splitCount: 0,
  };
}

function dayCard(id: keyof typeof dayValues, splitCount: number, progress?: Progress): ServiceTimeCardData {
  const amounts = believable(progress, daysOfYear);
  return { ...card(id, amounts, daysDifference), ...max, counter: true, donutType: 'split', splitCount };
}

function card(id: DashboardCard, { goal, value }: Progress, asText: (amount: number) => string) {
  return {
    id,
    ...cardTexts[id],
    duration: goal,
    startValue: 0,
    endValue: value,
    textDivider: true,
    fixedText: asText(goal ?? 0),
    strokeColor: getStrokeColorCode(id, goal, value),
    // Without the backend's figures, no time is left: the driver must not rely on hours that he may not have.
    remaining: asText(goal === undefined || value === undefined ? 0 : goal - value),
    onComplete: () => {},
  };
}

/** Treats an impossible amount as missing. Numbers may come as texts. */
function believable(progress: Progress | undefined, most: number): Progress {
  const take = (amount: unknown) => {
    const number = /^\d/.test(String(amount)) ? Number(amount) : Number.NaN;
    return number <= most ? number : undefined;
  };
  return { goal: take(progress?.goal), value: take(progress?.value) };
}

function byId(cards: ServiceTimeCardData[]): ServiceTimeCards {
  return Object.fromEntries(cards.map((one) => [one.id, one]));
}
