/*
 * Renders a page and a spinner in the same `OverlayHost` and checks when the page is cut off from
 * touch.
 */
import { cleanup, render, screen } from '@testing-library/react';
import { Text } from 'react-native';
import { afterEach, expect, it } from 'vitest';
import { OverlayHost } from '../overlay/OverlayHost';
import { CircularProgress } from './CircularProgress';

afterEach(cleanup);

/**
 * The page counts as blocked as soon as an element around its text carries `inert`.
 */
const isReachable = () => screen.getByText('page').closest('[inert]') === null;

it('keeps the page beneath from being touched only while it spins over the screen', () => {
  const page = (spinner?: React.ReactNode) => (
    <OverlayHost>
      <Text>page</Text>
      {spinner}
    </OverlayHost>
  );
  const { rerender } = render(page(<CircularProgress blockUI description="Searching..." />));
  expect(screen.getByText('Searching...')).toBeTruthy();
  expect(isReachable()).toBe(false);
  // Rerendering in the same host also proves that the block is lifted again, not just that it is
  // absent at the start.
  rerender(page(<CircularProgress blockUI animating={false} />));
  expect(isReachable()).toBe(true);
  rerender(page(<CircularProgress testID="inline" />));
  expect(isReachable()).toBe(true);
  expect(screen.getByTestId('inline').getAttribute('role')).toBe('progressbar');
});
