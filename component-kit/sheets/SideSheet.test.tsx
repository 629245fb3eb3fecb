/*
 * Tests the side sheet through the rendered page, on a fake clock that each test moves on by hand.
 * The `sheet` function renders a sheet 300 wide over a map, and the two shared mocks count the
 * reports of opening and closing. The mocks are reset before each test, as their counts would
 * otherwise carry over.
 */
import { act, cleanup, createEvent, fireEvent, render, screen } from '@testing-library/react';
import { Text } from 'react-native';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { SideSheet, type SideSheetProps } from './SideSheet';

const onOpen = vi.fn();
const onClose = vi.fn();
/**
 * Timers that fire here may set state in the sheet, so the clock moves inside `act`.
 */
const pass = (milliseconds: number) => act(() => vi.advanceTimersByTime(milliseconds));

const sheet = (props?: Partial<SideSheetProps>) => (
  <SideSheet
    testID="map"
    openMenuWidth={300}
    component={<Text>Trips</Text>}
    onOpen={onOpen}
    onClose={onClose}
    {...props}
  >
    <Text>Map</Text>
  </SideSheet>
);

/**
 * The sheet is rendered after the main content, so it is the last child of the container.
 */
const offset = () => (screen.getByTestId('map').lastElementChild as HTMLElement).style.transform;
const isContentInReach = () =>
  getComputedStyle(screen.getByText('Trips').parentElement as HTMLElement).display !== 'none';
const calls = () => [onOpen, onClose].map((callback) => callback.mock.calls.length);

function dragHandle(distance: number) {
  const handle = screen.getByTestId('sideSheetHandle');
  const dispatch = (name: 'mouseDown' | 'mouseMove' | 'mouseUp', pageX: number) => {
    const event = createEvent[name](handle, { button: 0, buttons: 1 });
    // The init data of a mouse event has no `pageX`, so it is defined on the finished event.
    Object.defineProperty(event, 'pageX', { value: pageX });
    pass(16);
    fireEvent(handle, event);
  };
  dispatch('mouseDown', 100);
  // The first move starts the drag, and the distance counts from there.
  dispatch('mouseMove', 100 + Math.sign(distance) * 11);
  dispatch('mouseMove', 100 + Math.sign(distance) * 11 + distance);
  dispatch('mouseUp', 100 + Math.sign(distance) * 11 + distance);
  // A browser also clicks after a drag. If the handle took this click, the short drag would end
  // closed.
  fireEvent.click(handle);
}

beforeEach(() => {
  vi.useFakeTimers();
  onOpen.mockReset();
  onClose.mockReset();
});

afterEach(() => {
  cleanup();
  document.documentElement.dir = '';
  vi.useRealTimers();
});

it('tells once how it starts, and then every change', () => {
  const { rerender } = render(sheet());
  expect(calls()).toEqual([1, 0]);
  // Longer than the 500 ms slide, which also runs after mounting.
  pass(600);
  expect(offset()).toBe('translateX(0px)');
  rerender(sheet({ isOpen: false }));
  expect(calls()).toEqual([1, 1]);
  pass(600);
  expect(offset()).toBe('translateX(-300px)');
  expect(isContentInReach()).toBe(false);
});

it('is moved by its handle, which names the list only while it is closed', () => {
  render(sheet({ isOpen: false, handleLabel: 'Trips of today' }));
  pass(600);
  expect(screen.getByText('Show List')).toBeTruthy();
  fireEvent.click(screen.getByTestId('sideSheetHandle'));
  expect(calls()).toEqual([1, 1]);
  expect(screen.queryByText('Show List')).toBeNull();
  pass(600);
  expect(offset()).toBe('translateX(0px)');
  expect(isContentInReach()).toBe(true);
});

// The limit is a sixth of 300, thus 50: 40 springs back without a new call, and 120 closes.
it.each([
  ['a short drag back', -40, 'translateX(0px)', [1, 0]],
  ['a long drag on', -120, 'translateX(-300px)', [1, 1]],
])('takes %s', (_, distance, end, expectedCalls) => {
  render(sheet());
  pass(600);
  dragHandle(distance);
  pass(400);
  expect(offset()).toBe(end);
  expect(calls()).toEqual(expectedCalls);
});

it('leaves to the right where texts run to the left', () => {
  document.documentElement.dir = 'rtl';
  render(sheet({ isOpen: false, handleVisible: false }));
  pass(600);
  expect(offset()).toBe('translateX(300px)');
  expect(screen.queryByTestId('sideSheetHandle')).toBeNull();
});
