import { cleanup, fireEvent, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { phone, renderPage } from '@/core/screens/testing/renderPage';
import type { WebPageProps } from '@/platform/screen/WebPage';
import { ResetPasswordPage } from './ResetPasswordPage';

const uri = 'https://login.example/reset';
let onNavigation: WebPageProps['onNavigation'] = () => {};
vi.mock('@/platform/screen/WebPage', () => ({
  WebPage: (props: WebPageProps) => {
    onNavigation = props.onNavigation;
    return null;
  },
}));

afterEach(cleanup);

it.each([
  [uri, true],
  ['https://www.corvanta.example/error?code=1', true],
  ['https://login.example/done', false],
])('at %s the page stays: %s', (url, stays) => {
  const open = { type: 'RESET_PASSWORD_WEB_VIEW', payload: { uri } };
  const { store } = renderPage(<ResetPasswordPage />, phone, open);
  expect(screen.getByTestId('theme')).toBeTruthy();
  onNavigation({ url, loading: false });
  expect(store.getState().auth.resetPasswordWebView?.uri).toBe(stays ? uri : undefined);
  fireEvent.click(screen.getByTestId('closeResetPassword'));
  expect(store.getState().auth.resetPasswordWebView).toBeUndefined();
});
