/*
 * Checks both forms of `Timer` through what they render: the ring that fills once, and the
 * countdown by the clock. Timers and the date are faked, so `pass` moves both together, while
 * `vi.setSystemTime` moves only the date. Results are read from the joined texts and from the dash
 * attributes of the arc.
 */
import { act, cleanup, render, screen } from '@testing-library/react';
import type { ComponentProps } from 'react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { Timer } from './Timer';

beforeEach(() => {
  vi.useFakeTimers();
});
// Unmounts first, while the timers are still faked, so that the effects clear the timers they have
// set.
afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

/**
 * `act` applies the state changes of the timers before the next expectation reads the page.
 */
const pass = (milliseconds: number) => act(() => vi.advanceTimersByTime(milliseconds));

/**
 * The texts join without a space: "00:00" and "45m" give "00:0045m".
 */
const texts = () => screen.getByTestId('ring').textContent;

/** The filled share of the ring. Undefined without an arc. */
function filledShare(): number | undefined {
  const arc = screen.getByTestId('ring').querySelector('circle[stroke-dasharray]');
  if (!arc) return undefined;
  // The first number is the dash length. A dash of 300 with an offset of 200 gives 1 - 200 / 300,
  // a third.
  const [line = 0] = (arc.getAttribute('stroke-dasharray') ?? '').split(/[ ,]+/).map(Number);
  return 1 - Number(arc.getAttribute('stroke-dashoffset')) / line;
}

/**
 * 900 of 2700 seconds is a third of the ring, and "00:15" as text.
 */
const gauge = (props: Partial<ComponentProps<typeof Timer>>) => (
  <Timer testID="ring" duration={2700} endValue={900} fixedText="45m" textDivider isFocused {...props} />
);

it('fills once to its share, shows the end value then and reports it', () => {
  const onComplete = vi.fn();
  render(gauge({ onComplete }));
  expect([texts(), filledShare()]).toEqual(['00:0045m', undefined]);
  // Still within the delay of 500 ms before the ring starts to move.
  pass(490);
  expect(filledShare()).toBeUndefined();
  pass(1000);
  expect(texts()).toBe('00:1545m');
  expect(filledShare()).toBeCloseTo(1 / 3);
  pass(5000);
  expect(onComplete).toHaveBeenCalledTimes(1);
});

// The first row shows that hours go on beyond 24 while the ring stops at full, the last that a
// numerator of 0 is not taken for a missing one.
it.each([
  ['more than the whole', { endValue: 360_000 }, '100:0045m', 1],
  ['no end value', { endValue: undefined }, '00:4545m', 1],
  ['a count', { duration: 6, endValue: 2, counter: true, fixedText: undefined }, '2', 1 / 3],
  ['a text of the caller', { variant: 'percentage', percentageValue: '84 %' }, '84 %', 1 / 3],
  ['a number over its unit', { variant: 'fraction', fractionNumerator: 0 }, '045m', 1 / 3],
])('shows %s', (_, props, text, share) => {
  render(gauge(props));
  pass(1500);
  expect(texts()).toBe(text);
  expect(filledShare()).toBeCloseTo(share);
});

it('stays empty until its value changes while the page is in front', () => {
  const onComplete = vi.fn();
  const { rerender } = render(gauge({ onComplete, isFocused: false }));
  pass(1500);
  rerender(gauge({ onComplete }));
  pass(1500);
  // Coming to the front does not start the ring by itself. Only the new end value below does.
  expect([texts(), filledShare()]).toEqual(['00:0045m', undefined]);
  expect(onComplete).not.toHaveBeenCalled();
  rerender(gauge({ onComplete, endValue: 1800 }));
  pass(1500);
  expect([texts(), onComplete.mock.calls.length]).toEqual(['00:3045m', 1]);
  expect(filledShare()).toBeCloseTo(2 / 3);
});

const countdown = (onComplete: () => void) => (
  <Timer testID="ring" animation duration={120} startValue={120} endValue={0} onComplete={onComplete} />
);

it('counts down by the clock, also over a time in which the app lay still, and ends once', () => {
  const onComplete = vi.fn();
  render(countdown(onComplete));
  expect(texts()).toBe('2:00');
  pass(30_000);
  expect(texts()).toBe('1:30');
  // Moves the date without running a timer. The next tick then subtracts over 600 seconds from the
  // 90 that are left.
  vi.setSystemTime(Date.now() + 600_000);
  expect(onComplete).not.toHaveBeenCalled();
  pass(1000);
  expect(texts()).toBe('0:00');
  pass(300_000);
  expect(onComplete).toHaveBeenCalledTimes(1);
});

it('does not begin anew when the clock is set back', () => {
  const onComplete = vi.fn();
  render(countdown(onComplete));
  pass(60_000);
  vi.setSystemTime(Date.now() - 3_600_000);
  pass(59_000);
  // The first tick after the change counts as 0, so 58.75 of the 59 seconds are subtracted. The
  // 1.25 left are rounded up to 2.
  expect(texts()).toBe('0:02');
  pass(2000);
  expect(onComplete).toHaveBeenCalledTimes(1);
});

it('signs nobody out once its page is gone', () => {
  const onComplete = vi.fn();
  const { unmount } = render(countdown(onComplete));
  pass(60_000);
  unmount();
  pass(300_000);
  expect(onComplete).not.toHaveBeenCalled();
});
