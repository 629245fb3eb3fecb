import { act, cleanup, render, screen } from '@testing-library/react';
import { OverlayHost } from 'component-kit/overlay/OverlayHost';
import { afterEach, expect, it, vi } from 'vitest';
import { BriefLoader } from './BriefLoader';

afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

it('covers the screen for five seconds at most, and not again until an answer has come in time', async () => {
  vi.useFakeTimers();
  const page = (isLoading: boolean) => (
    <OverlayHost>
      <BriefLoader isLoading={isLoading} />
    </OverlayHost>
  );
  const look = () => {
    if (screen.queryByTestId('stillLoading')) return 'loads on';
    return screen.queryByRole('progressbar') ? 'covered' : 'free';
  };
  const { rerender } = render(page(true));
  const loadFor = async (milliseconds: number) => {
    rerender(page(true));
    const first = look();
    await act(() => vi.advanceTimersByTimeAsync(milliseconds));
    const last = look();
    rerender(page(false));
    return [first, last, look()];
  };
  expect(await loadFor(4900)).toEqual(['covered', 'covered', 'free']);
  expect(await loadFor(5100)).toEqual(['covered', 'loads on', 'free']);
  expect(await loadFor(1000)).toEqual(['loads on', 'loads on', 'free']);
  expect(await loadFor(1000)).toEqual(['covered', 'covered', 'free']);
});
