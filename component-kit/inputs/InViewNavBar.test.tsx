/*
 * Drives the bar through the three ways of changing the tab and checks two things for each: what
 * the caller hears and whether the pager is told to move. A mocked pager records `setPage` and
 * lets the test play the part of a swipe.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { useImperativeHandle } from 'react';
import { View } from 'react-native';
import { afterEach, expect, it, vi } from 'vitest';
import { InViewNavBar, type InViewNavBarPageProps } from './InViewNavBar';
import type { PagerProps } from './PagerProps';

/**
 * `vi.mock` is moved above the imports, so the object that its factory uses has to be hoisted as
 * well.
 */
const phone = vi.hoisted(() => ({ setPage: vi.fn(), swipeTo: (_: number) => {} }));

// Browsers have no pager, so this one stands in for the phone's.
vi.mock('./Pager', () => ({
  Pager: ({ ref, onPageSelected }: PagerProps) => {
    useImperativeHandle(ref, () => ({ setPage: phone.setPage }), []);
    phone.swipeTo = onPageSelected;
    return null;
  },
}));

afterEach(cleanup);

const Page = (_: InViewNavBarPageProps) => <View />;
const selectedTab = () => screen.getByRole('tab', { selected: true }).textContent;

it('selects tabs by a press, by a swipe and by its caller', () => {
  const onTabSelected = vi.fn();
  const bar = (initialTab: number) => (
    <InViewNavBar initialTab={initialTab} onTabSelected={onTabSelected}>
      {['Orders', 'Route', 'Notes'].map((title, index) => (
        <Page key={title} tabId={index} tabTitle={title} />
      ))}
    </InViewNavBar>
  );
  const { rerender } = render(bar(1));
  // The initial tab is reported on mount. It is already selected, so no `setPage` goes with it.
  expect(onTabSelected.mock.calls).toEqual([[1]]);
  fireEvent.click(screen.getByText('Route'));
  expect(onTabSelected.mock.calls).toEqual([[1], [1]]);
  expect(phone.setPage).not.toHaveBeenCalled();

  fireEvent.click(screen.getByText('Notes'));
  expect(phone.setPage).toHaveBeenLastCalledWith(2);
  expect(selectedTab()).toBe('Notes');

  act(() => phone.swipeTo(1));
  expect(selectedTab()).toBe('Route');
  // Still the one call from the press on Notes: after a swipe the pager is already in place.
  expect(phone.setPage).toHaveBeenCalledTimes(1);

  rerender(bar(0));
  expect(selectedTab()).toBe('Orders');
  expect(phone.setPage).toHaveBeenLastCalledWith(0);
  expect(onTabSelected.mock.calls.flat()).toEqual([1, 1, 2, 1, 0]);
});
