/*
 * Drives the sheet through presses and keys and checks its two modes. In the plain mode a press
 * runs the row's own `onPress`, while in a suggestion request it only marks the row, and the
 * buttons below hand that row to the caller. In both modes the caller decides when the sheet
 * closes.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { Icon } from '../icons/Icon';
import { BottomSheet } from './BottomSheet';

afterEach(cleanup);

/**
 * The test id sits on an element inside the one that gets the selection's background, hence the
 * step to the parent.
 */
const backgroundOf = (position: number) =>
  getComputedStyle(screen.getByTestId(`bottomSheet${position}`).parentElement as HTMLElement).backgroundColor;

it('runs the row that is pressed, and leaves closing to its caller', () => {
  const onClose = vi.fn();
  const onPress = vi.fn();
  const items = [
    { title: 'Reply', onPress },
    { title: 'Delete', onPress, disabled: true, icon: <Icon>delete</Icon> },
  ];
  render(<BottomSheet open title="Options" menuItemList={items} onClose={onClose} />);
  // The title is drawn as a disabled menu item, so pressing it must be as harmless as pressing the
  // disabled row.
  fireEvent.click(screen.getByText('Options'));
  fireEvent.click(screen.getByTestId('bottomSheet1'));
  expect(onPress).not.toHaveBeenCalled();
  fireEvent.click(screen.getByTestId('bottomSheet0'));
  expect(onPress).toHaveBeenCalledExactlyOnceWith();
  expect(onClose).not.toHaveBeenCalled();

  expect(screen.getByTestId('bottomSheet1').querySelector('path')?.getAttribute('fill')).toBe('#BFBFBF');
  expect(getComputedStyle(screen.getByText('Delete')).color).toBe('rgba(109, 109, 109, 1.00)');
});

it('asks to close by a touch outside and by the back key', () => {
  const onClose = vi.fn();
  render(<BottomSheet open menuItemList={[{ title: 'Reply' }]} onClose={onClose} />);
  fireEvent.click(screen.getByTestId('backdrop'));
  // Expects a call without arguments: the press event must not leak into `onClose`.
  expect(onClose).toHaveBeenCalledExactlyOnceWith();
  fireEvent.keyDown(document.body, { key: 'Escape' });
  expect(onClose).toHaveBeenCalledTimes(2);
  expect(screen.getByText('Reply')).toBeTruthy();
});

it('only selects in a suggestion request, and tells which row and whether to remember it', () => {
  const onButtonPress = vi.fn();
  const maps = [{ title: 'Maps' }, { title: 'Routes' }, { title: 'Routes' }];
  const sheet = (open: boolean) => (
    <BottomSheet
      open={open}
      isSuggestionRequest
      showJustOnceAlwaysButtons
      menuItemList={maps}
      onClose={vi.fn()}
      onButtonPress={onButtonPress}
    />
  );
  const { rerender } = render(sheet(true));
  fireEvent.click(screen.getByText('Just once'));
  // Nothing is selected yet, so the caller gets the empty text in place of a row.
  expect(onButtonPress).toHaveBeenLastCalledWith('', false);

  fireEvent.click(screen.getByTestId('bottomSheet1'));
  const [first, second, third] = [0, 1, 2].map(backgroundOf);
  // Rows 1 and 2 share the title "Routes" and both light up, because the selection is compared by
  // title.
  expect([first, second, third]).toEqual([first, 'rgba(0, 112, 180, 0.08)', 'rgba(0, 112, 180, 0.08)']);
  expect(first).not.toBe(second);

  // Closing and opening again keeps the selection, as the component stays mounted and holds it in
  // its state.
  rerender(sheet(false));
  rerender(sheet(true));
  fireEvent.click(screen.getByText('Always'));
  expect(onButtonPress).toHaveBeenLastCalledWith(maps[1], true);
});
