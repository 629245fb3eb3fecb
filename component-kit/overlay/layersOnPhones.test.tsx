/*
 * Runs the phone's closing logic through a real sheet, dialog, menu and spinner, and follows what
 * can be reached after each step. BackHandler is replaced by a set of listeners, so the test can
 * press the key and see whether a listener is left behind.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { useState } from 'react';
import { BackHandler } from 'react-native';
import { afterEach, expect, it, vi } from 'vitest';
import { Typography } from '../basics/Typography';
import { Dialog } from '../dialogs/Dialog';
import { CircularProgress } from '../indicators/CircularProgress';
import { Select } from '../inputs/Select';
import { MenuItem } from '../layout/MenuItem';
import { BottomSheet } from '../sheets/BottomSheet';
import { OverlayHost } from './OverlayHost';

// The phone's back key instead of the browser's Escape.
vi.mock('./useCloseRequest', () => vi.importActual('./useCloseRequest.ts'));

afterEach(cleanup);

function Page({ isBusy }: { isBusy: boolean }) {
  const [shown, show] = useState<'sheet' | 'dialog' | 'nothing'>('sheet');
  return (
    <OverlayHost>
      <Typography>Page</Typography>
      <BottomSheet
        open={shown === 'sheet'}
        menuItemList={[{ title: 'Report', onPress: () => show('dialog') }]}
        onClose={() => show('nothing')}
      />
      <Dialog open={shown === 'dialog'} onBackdropPress={() => show('nothing')}>
        <Select open>
          <MenuItem>
            <Typography>Damage</Typography>
          </MenuItem>
        </Select>
      </Dialog>
      {isBusy && <CircularProgress blockUI description="Sending" />}
    </OverlayHost>
  );
}

/**
 * An absent text yields undefined, not null, and so drops out of the list like one in an inert
 * pane.
 */
const inReach = () =>
  ['Page', 'Report', 'Damage', 'Sending'].filter(
    (text) => screen.queryByText(text)?.closest('[inert]') === null,
  );

it('gives the page and its back key back after a sheet, a dialog with a menu and a spinner', () => {
  const listeners = new Set<() => unknown>();
  vi.spyOn(BackHandler, 'addEventListener').mockImplementation((_, listener) => {
    listeners.add(listener as () => unknown);
    return { remove: () => listeners.delete(listener as () => unknown) };
  });
  // Exactly one listener may answer, and its true keeps the key from going further.
  const pressBack = () => act(() => expect([...listeners].map((listener) => listener())).toEqual([true]));
  const { rerender } = render(<Page isBusy={false} />);
  expect(inReach()).toEqual(['Report']);

  // The dialog opens while the sheet is closing.
  fireEvent.click(screen.getByText('Report'));
  expect(inReach()).toEqual(['Damage']);

  rerender(<Page isBusy />);
  // The spinner takes the key without closing anything: "Damage" is back once the spinner is gone.
  pressBack();
  expect(inReach()).toEqual(['Sending']);

  rerender(<Page isBusy={false} />);
  expect(inReach()).toEqual(['Damage']);

  pressBack();
  expect(inReach()).toEqual(['Page']);
  // With no listener left, the back key belongs to the page again.
  expect(listeners.size).toBe(0);
});
