/*
 * Checks the overlay layers in a browser-like document: which layer can be reached, where Escape
 * and the focus go, and which contexts the content sees. Small components play the pages and own
 * the open state, because the host only asks a layer to close. Reachability is read from the inert
 * attribute of the panes around a text, so it needs no real layout.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { createContext, useContext, useState } from 'react';
import { Pressable, Text, TextInput } from 'react-native';
import { afterEach, expect, it, vi } from 'vitest';
import { lightTheme } from '../themes/lightTheme';
import { ThemeProvider } from '../themes/ThemeProvider';
import { useTheme } from '../themes/useTheme';
import { Overlay } from './Overlay';
import { OverlaysOnView } from './OverlayContext';
import { OverlayHost } from './OverlayHost';

// The queries search the whole document, and IDs such as "field" recur in several tests.
afterEach(cleanup);

function Page() {
  const [open, setOpen] = useState(false);
  return (
    <>
      <Pressable testID="opener" onPress={() => setOpen(true)} />
      {open && (
        <Overlay onRequestClose={() => setOpen(false)}>
          <Text>dialog</Text>
          <Pressable testID="closer" onPress={() => setOpen(false)} />
        </Overlay>
      )}
    </>
  );
}

/**
 * The default would appear in a greeting whose layer was drawn outside the provider.
 */
const Driver = createContext('nobody');

function Greeting() {
  const name = useContext(Driver);
  const { colors } = useTheme();
  return <Text>{`${name} in ${colors.primary}`}</Text>;
}

/**
 * The state lives outside the layer, so a typed text must go through a new show call before the
 * field and the line below it display it.
 */
function Form() {
  const [text, setText] = useState('');
  return (
    <Overlay>
      <TextInput testID="field" value={text} onChangeText={setText} />
      <Text>{`typed ${text}`}</Text>
      <Greeting />
    </Overlay>
  );
}

const pressEscape = () => fireEvent.keyDown(document.activeElement ?? document.body, { key: 'Escape' });
/**
 * A missing text throws in getByText, so it cannot pass for an unreachable one.
 */
const isReachable = (text: string) => screen.getByText(text).closest('[inert]') === null;

it('lets only the top layer be reached, and gives the page back when the layers are gone', () => {
  const screens = (layers: string[]) => (
    <OverlayHost>
      <Text>page</Text>
      {layers.map((layer) => (
        <Overlay key={layer}>
          <Text>{layer}</Text>
        </Overlay>
      ))}
    </OverlayHost>
  );
  const { rerender } = render(screens(['sheet', 'spinner']));
  expect(['page', 'sheet', 'spinner'].filter(isReachable)).toEqual(['spinner']);
  rerender(screens(['sheet']));
  expect(['page', 'sheet'].filter(isReachable)).toEqual(['sheet']);
  rerender(screens([]));
  expect(isReachable('page')).toBe(true);
});

it('hides the layers of a page that is not on view, and shows them again with what was typed in them', () => {
  // The field sits in a nested layer, which learns that its page is hidden through the content of
  // the outer one. The page in front exists just while the other is hidden.
  const screens = (isOnView: boolean) => (
    <OverlayHost>
      <Text>page</Text>
      <OverlaysOnView value={isOnView}>
        <Overlay>
          <Overlay>
            <TextInput testID="field" />
          </Overlay>
        </Overlay>
        <OverlaysOnView value>{!isOnView && <Page />}</OverlaysOnView>
      </OverlaysOnView>
    </OverlayHost>
  );
  const { rerender } = render(screens(true));
  const field = screen.getByTestId('field') as HTMLInputElement;
  fireEvent.change(field, { target: { value: '48211' } });
  const isVisible = () => field.closest('[role=dialog]')?.checkVisibility();
  expect([isReachable('page'), isVisible()]).toEqual([false, true]);
  rerender(screens(false));
  expect([isReachable('page'), isVisible()]).toEqual([true, false]);
  // This dialog is the latest layer that is not hidden, so it becomes the top one although the two
  // hidden layers are still mounted.
  fireEvent.click(screen.getByTestId('opener'));
  expect(isReachable('dialog')).toBe(true);
  rerender(screens(true));
  // The same element is still connected and has its text, so the layer was hidden and not built
  // anew.
  expect([isReachable('page'), isVisible(), field.value, field.isConnected]).toEqual([
    false,
    true,
    '48211',
    true,
  ]);
});

it('asks the top layer alone to close, and closes none by itself', () => {
  const closeSheet = vi.fn();
  const closeDialog = vi.fn();
  const screens = (spinner: boolean) => (
    <OverlayHost>
      <Overlay onRequestClose={closeSheet}>
        <Overlay onRequestClose={closeDialog}>
          <TextInput autoFocus testID="field" />
        </Overlay>
      </Overlay>
      {spinner && (
        <Overlay>
          <Text>busy</Text>
        </Overlay>
      )}
    </OverlayHost>
  );
  const { rerender } = render(screens(false));
  pressEscape();
  expect(closeDialog).toHaveBeenCalledTimes(1);
  rerender(screens(true));
  // The spinner has no onRequestClose, so this key press ends there and the count stays at 1.
  pressEscape();
  expect(closeDialog).toHaveBeenCalledTimes(1);
  expect(closeSheet).not.toHaveBeenCalled();
  expect(screen.getByTestId('field')).toBeTruthy();
});

it('moves the focus into a layer and back to where it was', async () => {
  render(
    <OverlayHost>
      <Page />
    </OverlayHost>,
  );
  // fireEvent.click does not move the focus, so it is set by hand for the pane to remember.
  screen.getByTestId('opener').focus();
  fireEvent.click(screen.getByTestId('opener'));
  expect(screen.getByText('dialog').parentElement?.contains(document.activeElement)).toBe(true);
  pressEscape();
  // The pane restores the focus in a microtask, which has to run before the check.
  await Promise.resolve();
  expect(screen.queryByText('dialog')).toBeNull();
  expect(document.activeElement).toBe(screen.getByTestId('opener'));
});

it('keeps up with what the page draws in a layer, in the theme of that place', () => {
  const red = { ...lightTheme, colors: { ...lightTheme.colors, primary: 'red' } };
  render(
    <Driver value="Ana">
      <OverlayHost>
        <ThemeProvider theme={red}>
          <Form />
        </ThemeProvider>
      </OverlayHost>
    </Driver>,
  );
  fireEvent.change(screen.getByTestId('field'), { target: { value: 'abc' } });
  expect(screen.getByText('typed abc')).toBeTruthy();
  expect((screen.getByTestId('field') as HTMLInputElement).value).toBe('abc');
  // "Ana" comes from around the host, "red" from the provider inside it.
  expect(screen.getByText('Ana in red')).toBeTruthy();
});

it.each(['rtl', 'ltr'])('lays the screens out in the direction of the page (%s)', (direction) => {
  document.documentElement.dir = direction;
  render(
    <OverlayHost>
      <Text testID="text" style={{ marginStart: 8 }}>
        page
      </Text>
    </OverlayHost>,
  );
  // Reset before the check, so that a failure does not leave the direction to later tests.
  document.documentElement.dir = '';
  const { marginLeft, marginRight } = getComputedStyle(screen.getByTestId('text'));
  expect(direction === 'rtl' ? marginRight : marginLeft).toBe('8px');
});

it('draws a layer where no host stands around it', () => {
  render(
    <Overlay>
      <Text>alone</Text>
    </Overlay>,
  );
  expect(isReachable('alone')).toBe(true);
});
