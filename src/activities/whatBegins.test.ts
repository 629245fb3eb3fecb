import { expect, it } from 'vitest';
import type { Activity } from '@/core/activity/Activity';
import { whatBegins } from './whatBegins';

/** What happened, and at which minute of the day. */
type At<What> = [what: What, minute: number];

const minutes = (minute: number) => minute * 60_000;
const stateOf = ([state, minute]: At<string>, latitude = 52) => ({
  state,
  location: { time: minutes(minute), latitude, longitude: 5, speed: 0 },
});

const [driving, standstill, endOfShift, loading] = [1, 2, 4, 1003];

it.each<{
  what: string;
  last: At<string>;
  now: At<string>;
  /** The minute at which the shift began; 5 by default. */
  shift?: number;
  runs: At<number>;
  /** The minute at which the app learns of it; that of `now` by default. */
  clock?: number;
  begins?: At<number>;
}>([
  {
    what: 'a drive begins where the vehicle began to roll',
    last: ['Rolling', 20],
    now: ['Driving', 21],
    runs: [standstill, 5],
    begins: [driving, 20],
  },
  {
    what: 'a drive that was fast at once begins at once',
    last: ['Standstill', 10],
    now: ['Driving', 21],
    runs: [standstill, 5],
    begins: [driving, 21],
  },
  {
    what: 'a short stop changes nothing',
    last: ['Stopping', 30],
    now: ['Driving', 31],
    runs: [driving, 20],
  },
  {
    what: 'rolling changes nothing',
    last: ['Standstill', 10],
    now: ['Rolling', 20],
    runs: [standstill, 5],
  },
  {
    what: 'a vehicle that only rolled still stands',
    last: ['Rolling', 20],
    now: ['Standstill', 22],
    runs: [standstill, 5],
  },
  {
    what: 'a standstill begins where the vehicle began to stop',
    last: ['Stopping', 40],
    now: ['Standstill', 41],
    runs: [driving, 20],
    begins: [standstill, 40],
  },
  {
    what: 'work that he has chosen at a stop goes on',
    last: ['Stopping', 40],
    now: ['Standstill', 41],
    runs: [loading, 40.5],
  },
  {
    what: 'work that he has chosen just before the stop goes on',
    last: ['Stopping', 40],
    now: ['Standstill', 41],
    runs: [loading, 39.9],
  },
  {
    what: 'the end of his shift stays',
    last: ['Stopping', 40],
    now: ['Standstill', 41],
    runs: [endOfShift, 40.5],
  },
  {
    what: 'work of a short stop ends when he drives on',
    last: ['Stopping', 40],
    now: ['Driving', 40.8],
    runs: [loading, 40.5],
    begins: [driving, 40.8],
  },
  {
    what: 'work that he has begun since the vehicle rolls does not end before it began',
    last: ['Rolling', 20],
    now: ['Driving', 21],
    runs: [loading, 20.5],
    begins: [driving, 21],
  },
  {
    what: 'earlier work ends where the vehicle began to roll',
    last: ['Rolling', 20],
    now: ['Driving', 21],
    runs: [loading, 10],
    begins: [driving, 20],
  },
  {
    what: 'work goes on when the app reads only later that he has driven there',
    last: ['Rolling', 20],
    now: ['Driving', 21],
    runs: [loading, 40],
    clock: 41,
  },
  {
    what: 'a driver who takes over a moving truck drives from the takeover on',
    last: ['Rolling', 4],
    now: ['Driving', 6],
    runs: [standstill, 5],
    begins: [driving, 5],
  },
  {
    what: 'a standstill that lasts since the night begins with the shift',
    last: ['Stopping', -600],
    now: ['Standstill', 6],
    runs: [driving, 5],
    begins: [standstill, 5],
  },
  {
    what: 'nothing begins in the future when the clock was set back at a stop',
    last: ['Stopping', 100],
    now: ['Standstill', 41],
    runs: [driving, 20],
    begins: [standstill, 41],
  },
  {
    what: 'the start of a shift is ignored when the clock was set back behind it',
    last: ['Rolling', 20],
    now: ['Driving', 21],
    shift: 65,
    runs: [standstill, 65],
    begins: [driving, 20],
  },
])('$what', ({ last, now, shift = 5, runs, clock = now[1], begins }) => {
  const [actionId, minute] = runs;
  const current = { actionId, startTime: new Date(minutes(minute)), endTime: undefined } as Activity;
  const beginning = whatBegins({
    last: stateOf(last),
    now: stateOf(now),
    linkTime: minutes(shift),
    current,
    clock: minutes(clock),
  });
  expect(beginning && [beginning.actionId, beginning.time / 60_000]).toEqual(begins);
});

it.each([
  { what: 'moves a standstill that had none', actionId: standstill, begins: 6 },
  { what: 'leaves an activity that the driver has chosen', actionId: loading, begins: undefined },
])('the first known place $what', ({ actionId, begins }) => {
  const current = { actionId, startTime: new Date(minutes(5)), endTime: undefined } as Activity;
  const last = stateOf(['Standstill', 5], 0);
  const now = stateOf(['Standstill', 6]);
  const beginning = whatBegins({ last, now, current, clock: minutes(6) });
  expect(beginning?.time).toBe(begins && minutes(begins));
});
