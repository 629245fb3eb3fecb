import { afterEach, expect, test, vi } from 'vitest';
import { TextCache } from '@/core/textcache/TextCache';
import { Activity } from './Activity';

const start = new Date('2024-05-01T06:00:00Z');
const at = (time: string) => new Date(`2024-05-0${time}:00Z`);
const between = (startTime: Date, endTime?: Date) =>
  new Activity().setStartTime(startTime).setEndTime(endTime);

afterEach(() => vi.useRealTimers());

test('a running activity lasts until now, a closed one until its end', () => {
  vi.useFakeTimers({ now: at('1T08:05') });
  const running = between(start);
  expect([running.durationString(), running.endTimeString('now', 'Europe/Amsterdam')]).toEqual([
    '02:05',
    'now',
  ]);
  const closed = running.clone().setEndTime(at('1T07:00'));
  vi.setSystemTime(at('1T09:00'));
  expect([running.durationInSeconds(), closed.durationInSeconds()]).toEqual([10_800, 3600]);
  expect(closed.endTimeString('now', 'Europe/Amsterdam')).toBe('09:00');
});

test.each([
  ['23 hours after the beginning', at('2T05:00'), undefined, { startTime: start }, true],
  ['25 hours after the beginning', at('2T07:00'), undefined, { startTime: start }, false],
  ['on the last day', at('4T05:59'), undefined, { startTime: start, endTime: at('3T06:00') }, true],
  [
    'a day after the last moment',
    at('4T06:00'),
    undefined,
    { startTime: start, endTime: at('3T06:00') },
    false,
  ],
  ['before it, and ended as it began', at('1T05:00'), start, { startTime: start }, false],
  ['before it, and still running', at('1T05:00'), undefined, { startTime: start }, true],
])('a range has what overlaps it: an activity that began %s', (_, startTime, endTime, range, isCovered) => {
  expect(between(startTime, endTime).inRange(range)).toBe(isCovered);
});

test('an activity is shown by the name of its action in the present language', () => {
  TextCache.loadData(1, [{ textId: 7, text: 'Laden' }], []);
  const translate = (key: string) => key;
  const nameOf = (actionId: number, textId?: number, name?: string) =>
    new Activity(undefined, undefined, actionId, name).setTextId(textId).getName(translate);
  expect(nameOf(1, undefined, 'Standstill')).toBe('driverActivity.driving_activity');
  expect(nameOf(2)).toBe('driverActivity.standstill_activity');
  expect(nameOf(1001, 7, 'Loading')).toBe('Laden');
  expect(nameOf(1001, 8, 'Loading')).toBe('driverActivity.unknown_activity');
  expect([nameOf(1001, undefined, 'Loading'), nameOf(1001, 0)]).toEqual(['Loading', '']);
});
