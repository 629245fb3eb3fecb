/*
 * Renders the sheet with three kinds of content and checks what the user sees and which callbacks
 * run. The sheet is controlled: pressing close only reports to the caller, and the rows go away
 * when it is rendered again with `open` false. The filter and the ring are rendered once each,
 * with `variant` choosing the content.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { AnimatedBottomSheet } from './AnimatedBottomSheet';

afterEach(cleanup);

it('stays until its caller closes it', () => {
  const onClose = vi.fn();
  // Both renders go through this function, so `open` is the only prop that changes between them.
  const sheet = (open: boolean) => (
    <AnimatedBottomSheet
      open={open}
      title="Driving"
      subTitle="12 Mar"
      menuItemList={[{ title: 'ABC-123' }]}
      onClose={onClose}
    />
  );
  const { rerender } = render(sheet(true));
  fireEvent.click(screen.getByTestId('BottomSheetClose'));
  expect(onClose).toHaveBeenCalledExactlyOnceWith();
  expect(screen.getByText('ABC-123')).toBeTruthy();
  rerender(sheet(false));
  expect(screen.queryByText('ABC-123')).toBeNull();
});

it('filters by one choice, with the first one at key 0', () => {
  const setRadio = vi.fn();
  const onDone = vi.fn();
  const onClearAll = vi.fn();
  const onClose = vi.fn();
  render(
    <AnimatedBottomSheet
      open
      variant="PatternBottomSheet"
      title="Filter"
      menuItemList={[{ title: 'Last 24 hours' }, { title: 'Last 7 days' }]}
      checkedRadio={0}
      clearAllText="Reset"
      {...{ setRadio, onDone, onClearAll, onClose }}
    />,
  );
  const checked = screen.getAllByRole('radio').map((row) => row.getAttribute('aria-checked'));
  // Key 0 has to count as a choice, so `checkedRadio` must not be tested for truthiness.
  expect(checked).toEqual(['true', 'false']);
  fireEvent.click(screen.getByText('Last 7 days'));
  expect(setRadio).toHaveBeenCalledExactlyOnceWith(1);
  fireEvent.click(screen.getByText('Done'));
  fireEvent.click(screen.getByText('Reset'));
  fireEvent.keyDown(document.body, { key: 'Escape' });
  // The single call of `onClose` comes from Escape, because neither Done nor Reset closes the
  // sheet.
  expect([onDone, onClearAll, onClose].map((callback) => callback.mock.calls.length)).toEqual([1, 1, 1]);
});

it('shows a value with the texts that explain it', () => {
  render(
    <AnimatedBottomSheet
      open
      variant="BSWithCircularProgress"
      title="Current rest"
      selectedObject={{
        duration: 2700,
        subTitle1: 'Remaining Time',
        subText1: '30m',
        subTitle2: 'Maximum',
        subText2: '45m',
        detailedTitle: 'Driving hours',
        detailedDescription: 'Rest after 4.5 hours',
      }}
    />,
  );
  // `selectedObject` has no `text`, which is why both pairs of subtitle and amount appear.
  const texts = ['Remaining Time', '30m', 'Maximum', '45m', 'Driving hours', 'Rest after 4.5 hours'];
  for (const text of texts) expect(screen.getByText(text)).toBeTruthy();
});
