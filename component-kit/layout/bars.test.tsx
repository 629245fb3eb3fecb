/*
 * Checks the bars of a page, the switch, the radio mark and the app state listener, all through
 * the rendered DOM. Colours and sizes are compared as computed styles. Several tests render once
 * and then pass new properties to the same component, which shows that its look follows them.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { AppState } from 'react-native';
import { afterEach, expect, it, vi } from 'vitest';
import { Icon } from '../icons/Icon';
import { Radio } from '../inputs/Radio';
import { Switch } from '../inputs/Switch';
import { AppBar } from './AppBar';
import { AppStateListener } from './AppStateListener';
import { BottomNavigation } from './BottomNavigation';
import { BottomNavigationAction } from './BottomNavigationAction';
import { Tabs } from './Tabs';

afterEach(cleanup);

/**
 * Accepts null and undefined only to spare each caller a cast: the element must exist when the
 * style is read.
 */
const styleOf = (element: Element | null | undefined) => getComputedStyle(element as HTMLElement);

it('colours the bar of a page by its meaning, unless a colour is given', () => {
  const { rerender } = render(<AppBar testID="bar" color="error" />);
  expect(styleOf(screen.getByTestId('bar')).backgroundColor).toBe('rgba(221, 12, 41, 1.00)');
  // `backgroundColor` wins although `color` is still set.
  rerender(<AppBar testID="bar" color="error" backgroundColor="white" />);
  expect(styleOf(screen.getByTestId('bar')).backgroundColor).toBe('rgba(255, 255, 255, 1.00)');
});

// The bar lies across the page at the bottom, with a fixed height, and stands upright at the left,
// with a fixed width. The actions get the same `placement` as their bar, because each is given it
// separately.
it.each([
  ['bottom', { flexDirection: 'row', height: '56px' }],
  ['left', { flexDirection: 'column', width: '96px' }],
] as const)('lays the main tab bar along the edge "%s"', (placement, style) => {
  render(
    <BottomNavigation placement={placement}>
      <BottomNavigationAction placement={placement} icon={<Icon>home</Icon>} label="Home" selected />
      <BottomNavigationAction placement={placement} icon={<Icon>message</Icon>} label="Chat" badge="3" />
    </BottomNavigation>,
  );
  expect(styleOf(screen.getByRole('tablist'))).toMatchObject(style);
  expect(screen.getByText('Home')).toBeTruthy();
  // Only the selected action shows its label. The other one is still a tab, as the two colours
  // below confirm.
  expect(screen.queryByText('Chat')).toBeNull();
  const colors = screen.getAllByRole('tab').map((tab) => tab.querySelector('path')?.getAttribute('fill'));
  expect(colors).toEqual(['#0070B4', '#6D6D6D']);
});

// The index counts from 0 in the order of `buttons`. Pressing "Messages" reports 0 but does not
// select it: "Favorites" keeps the underline, as `selectedIndex` is still 1.
it('reports the index of a pressed tab and marks the selected one', () => {
  const onPress = vi.fn();
  render(<Tabs placement="left" buttons={['Messages', 'Favorites']} selectedIndex={1} onPress={onPress} />);
  fireEvent.click(screen.getByText('Messages'));
  expect(onPress).toHaveBeenCalledExactlyOnceWith(0);
  const [first, second] = screen.getAllByRole('tab');
  expect(styleOf(first).borderBottomWidth).toBe('0px');
  expect(styleOf(second).borderBottomWidth).toBe('2px');
});

// The switch reports the opposite of the `value` it was given and waits for its caller to pass
// that back. The first press asks for true. After the rerender with true, the space key asks for
// false, so the keyboard works like a press.
it('asks for the other value when the switch is pressed', () => {
  const onValueChange = vi.fn();
  const { rerender } = render(<Switch value={false} onValueChange={onValueChange} />);
  const control = screen.getByRole('switch');
  expect(styleOf(control).backgroundColor).toBe('rgba(117, 117, 117, 1.00)');
  fireEvent.click(control);
  rerender(<Switch value onValueChange={onValueChange} />);
  expect(styleOf(control).backgroundColor).toBe('rgba(128, 183, 217, 1.00)');
  fireEvent.keyDown(control, { key: ' ' });
  expect(onValueChange.mock.calls).toEqual([[true], [false]]);
});

// The rerenders keep the same DOM element, so `mark` stays valid although later ones pass no
// `testID`. The inner dot exists only while the radio is checked, and turns to a faded black when
// disabled.
it('fills the mark of the checked choice', () => {
  const { rerender } = render(<Radio testID="mark" checked size="small" />);
  const mark = screen.getByTestId('mark');
  expect(styleOf(mark)).toMatchObject({ width: '20px', borderTopColor: 'rgba(0, 112, 180, 1.00)' });
  expect(styleOf(mark.firstElementChild)).toMatchObject({ width: '14px' });
  rerender(<Radio checked disabled />);
  expect(styleOf(mark.firstElementChild).backgroundColor).toBe('rgba(0, 0, 0, 0.26)');
  rerender(<Radio checked={false} />);
  expect(mark.firstElementChild).toBeNull();
});

// The spy replaces the real subscription, so no actual state change is needed: the test takes the
// handler that the listener registered and calls it itself.
it('tells each change of the app state while it is mounted', () => {
  const remove = vi.fn();
  const subscribe = vi.spyOn(AppState, 'addEventListener').mockReturnValue({ remove });
  const onAppStateChanged = vi.fn();
  const { unmount } = render(<AppStateListener onAppStateChanged={onAppStateChanged} />);
  const change = subscribe.mock.calls[0]?.[1] as (state: string) => void;
  act(() => change('background'));
  act(() => change('active'));
  expect(onAppStateChanged.mock.calls).toEqual([['background'], ['active']]);
  unmount();
  // Unmounting has to end the subscription, or the callback would still be called for a component
  // that is gone.
  expect(remove).toHaveBeenCalledTimes(1);
});
