import { act, cleanup, renderHook } from '@testing-library/react';
import { Provider } from 'react-redux';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { questionPathLoadingStates } from '@/core/constants/questionPathLoadingStates';
import { resetStore } from '@/core/store/testing/resetStore';
import { setSlices } from '@/core/store/testing/setSlices';
import { useIsStartOver } from './useIsStartOver';

const { loadingTexts, actionsReady } = questionPathLoadingStates;
const pass = (milliseconds: number) => act(() => vi.advanceTimersByTimeAsync(milliseconds));

beforeEach(() => void vi.useFakeTimers());
afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

function startWithoutTexts() {
  const store = resetStore();
  setSlices(store, { auth: { selectedAppVersion: 'v1' }, questionPath: { loadingState: loadingTexts } });
  const { result } = renderHook(useIsStartOver, {
    wrapper: ({ children }) => <Provider store={store}>{children}</Provider>,
  });
  return { store, isOver: () => result.current };
}

it('the start is over only when the texts of the activities are there', async () => {
  const { store, isOver } = startWithoutTexts();
  await pass(1000);
  expect(isOver()).toBe(false);
  act(() => setSlices(store, { questionPath: { loadingState: actionsReady } }));
  await pass(100);
  expect(isOver()).toBe(true);
});

it('the start is over after five seconds, even if the texts never come', async () => {
  const { isOver } = startWithoutTexts();
  await pass(5000);
  expect(isOver()).toBe(true);
});
