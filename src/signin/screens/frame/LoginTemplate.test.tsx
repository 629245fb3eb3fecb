import { act, cleanup, fireEvent, screen } from '@testing-library/react';
import { Text, TextInput } from 'react-native';
import { afterEach, describe, expect, it, vi } from 'vitest';
import { logger } from '@/core/logging/logger';
import { PageIds } from '@/core/pages/PageIds';
import { phone, renderPage, tablet } from '@/core/screens/testing/renderPage';
import { i18n } from '@/core/startup/i18n';
import { onLanguageSelected } from '@/core/startup/onLanguageSelected';
import { setKeyboardShown } from '@/platform/input/keyboard.node';
import { translationEn } from '@/translations/en';
import { LoginTemplate } from './LoginTemplate';
import { unlockTapCount } from './testClickWithPattern';

vi.mock('@/core/startup/onLanguageSelected', () => ({ onLanguageSelected: vi.fn() }));

afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

const page = (pageId?: number) => (
  <LoginTemplate pageId={pageId}>
    <Text>content</Text>
  </LoginTemplate>
);

describe('footer', () => {
  it.each([
    ['sign-in page', PageIds.Login, 'languageButton', 'languageButton'],
    ['vehicle code page', PageIds.LinkVehicle, 'signOutLink', undefined],
    ['sign-out page', undefined, 'goToSignIn', 'goToSignIn'],
    ['change of the password', PageIds.ChangePassword, undefined, undefined],
  ])('of the %s', (_name, pageId, onPhone, onTablet) => {
    for (const [device, footer] of [
      [phone, onPhone],
      [tablet, onTablet],
    ] as const) {
      renderPage(page(pageId), device);
      const all = ['languageButton', 'signOutLink', 'goToSignIn'];
      expect(all.filter((id) => screen.queryByTestId(id))).toEqual(footer ? [footer] : []);
      expect(screen.getByText('content')).toBeTruthy();
      cleanup();
    }
  });
});

it('keeps what the driver has typed when the app learns that it runs on a tablet', () => {
  const { store } = renderPage(
    <LoginTemplate>
      <TextInput testID="field" />
    </LoginTemplate>,
  );
  fireEvent.change(screen.getByTestId('field'), { target: { value: 'anna' } });
  act(() => void store.dispatch(tablet));
  expect(screen.getByTestId<HTMLInputElement>('field').value).toBe('anna');
});

it('counts the taps on the logo up to the unlock count, then from 0 again', () => {
  const { store } = renderPage(page(PageIds.Login), phone);
  const counts = Array.from({ length: unlockTapCount + 2 }, () => {
    fireEvent.click(screen.getByTestId('logo'));
    return store.getState().setting.tapCount;
  });
  expect(counts).toEqual([1, 2, 3, 4, 5, 0, 1]);
});

it('keeps the driver of a phone on the sign-out page until everything is sent, or nothing can be', () => {
  const hasMessages = (payload: boolean) => ({ type: 'SET_HAS_DUE_MESSAGES', payload });
  const { store } = renderPage(page(), phone, hasMessages(true));
  expect(screen.getByText('Sending all data...')).toBeTruthy();
  act(() => void store.dispatch(hasMessages(false)));
  expect(screen.getByTestId('goToSignIn')).toBeTruthy();
  act(() => void store.dispatch(hasMessages(true)));
  expect(screen.queryByTestId('goToSignIn')).toBeNull();
  act(() => void store.dispatch({ type: 'SET_CONNECTION_STATE_BFF', payload: 'NO_BFF_CONNECTION' }));
  fireEvent.click(screen.getByTestId('goToSignIn'));
  cleanup();

  const onTablet = renderPage(page(), tablet, hasMessages(true));
  fireEvent.click(screen.getByTestId('goToSignIn'));
  expect(onTablet.actions.map(({ type }) => type)).toEqual(['LOGOUT']);
});

it('mails the log files of the last driver, without his positions, when the logo is tapped as an emergency call', () => {
  vi.useFakeTimers();
  const mail = vi.spyOn(logger, 'sendLogFilesByEmail').mockResolvedValue();
  const previousUser = { type: 'SET_TOKENS', payload: { accessToken: 'a', user: { email: 'a@b.cd' } } };
  renderPage(page(PageIds.Login), phone, previousUser, { type: 'LOGOUT' });
  for (const pause of [2000, 100, 100, 800, 800, 800, 800, 100, 100]) {
    act(() => void vi.advanceTimersByTime(pause));
    fireEvent.click(screen.getByTestId('logo'));
  }
  expect(mail).toHaveBeenCalledExactlyOnceWith({
    to: 'a@b.cd',
    subject: expect.stringMatching(/^Log files of \d{4}-\d\d-\d\dT[\d:.]+Z$/),
    body: 'Log files from the Corvanta app of a@b.cd',
    askToCleanup: false,
    features: expect.not.arrayContaining(['LOCATIONS', 'DRIVESTATE', 'ACTIVITIES', 'COMMUNICATION', 'REDUX']),
  });
});

it('shows the list of languages until the driver closes it or the keyboard opens', async () => {
  await i18n.init(async () => translationEn, { detect: async () => 'en', cacheUserLanguage: async () => {} });
  renderPage(page(PageIds.Login), phone);
  fireEvent.click(screen.getByTestId('languageButton'));
  fireEvent.click(screen.getByText('Dutch'));
  expect(onLanguageSelected).toHaveBeenCalledWith({ key: 'nl', label: 'Dutch' });

  act(() => setKeyboardShown(true));
  expect(screen.queryByTestId('languageCard')).toBeNull();
  fireEvent.click(screen.getByTestId('languageButton'));
  fireEvent.click(screen.getByTestId('languageCardClose'));
  expect(screen.queryByTestId('languageCard')).toBeNull();
});

it('names the language in use in that language, also when nobody has chosen it', async () => {
  const texts = async () => ({ 'language.default': 'Deutsch' });
  await i18n.init(texts, { detect: async () => 'de', cacheUserLanguage: async () => undefined });
  const chosen = { type: 'UPDATE_LANGUAGE_SELECTION', languageSelected: 'German', payload: true };
  renderPage(page(PageIds.Login), phone, chosen);
  for (const id of ['languageButton', 'languageCardClose']) {
    expect(screen.getByTestId(id).textContent).toContain('Deutsch');
  }
});
