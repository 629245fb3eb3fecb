import { act, cleanup, fireEvent, screen } from '@testing-library/react';
import { afterEach, beforeAll, expect, it, vi } from 'vitest';
import type { PageNavigation } from '@/core/pages/pageRegistry';
import { press, pressText } from '@/core/screens/testing/press';
import { pressBackKey } from '@/platform/input/backKey.node';
import { inTurn } from '../module/inTurn';
import { loadApp, type RunningApp } from '../testing/loadApp';
import { showPlannedQuestion } from '../testing/showWorkflowPage';

const leavePage = vi.fn();
const navigation = {
  isFocused: () => true,
  navigate: leavePage,
  addListener: () => () => undefined,
} as unknown as PageNavigation;

let app: RunningApp;
beforeAll(async () => {
  app = await loadApp('http://backend.test', 'v1');
  app.BFFClient.setConnectionState('NO_NETWORK_CONNECTION');
  app.setSlices({ device: { deviceType: 'phone' } });
  await app.fillPlanning({
    place: [{ PlaceId: 50, Name: 'Dock 4', ExternalStatus: 4, ExternalStatusTime: 1 }],
  });
});
afterEach(async () => {
  cleanup();
  await app.store.dispatch(app.actions.closeQp(app.ActionType.Activity, 2));
});

it.each([
  ['Count the pallets', [['viewMore_Special pallets'], ['addPallet', 'bottomSheet0']]],
  ['Scan the waybill', [['addButton']]],
])(
  'the back key closes what "%s" has opened, one after the other, before it leaves the workflow',
  async (question, ways) => {
    await showPlannedQuestion(app, question, navigation);
    for (const way of ways) {
      for (const button of way) {
        await vi.waitFor(() => screen.getByTestId(button));
        await press(button);
      }
      await vi.waitFor(() => expect(screen.queryByTestId(way[0]!)).toBeNull());
    }
    for (const [opener] of ways.toReversed()) {
      act(() => void pressBackKey());
      await vi.waitFor(() => screen.getByTestId(opener!));
    }
    expect(leavePage).not.toHaveBeenCalled();
    act(() => void pressBackKey());
    expect(leavePage).toHaveBeenCalledOnce();
    leavePage.mockClear();
  },
);

it('a question that is left with its kinds of documents open takes their title along', async () => {
  await showPlannedQuestion(app, 'Scan the waybill', navigation);
  await vi.waitFor(() => screen.getByTestId('addButton'));
  await press('addButton');
  await vi.waitFor(() => screen.getByText('Document type'));
  await press('overviewActionButton');
  await vi.waitFor(() => screen.getByTestId('overviewList'));
  expect(screen.queryByText('Document type')).toBeNull();
});

async function countPallets(amount: string): Promise<void> {
  const field = await vi.waitFor(() => screen.getByTestId('pallets_0_loaded'));
  act(() => field.focus());
  await act(async () => void fireEvent.change(field, { target: { value: amount } }));
}

it('the overview shows what the office has, also when the driver has taken all of an earlier answer back', async () => {
  const openOverview = async () => {
    await press('overviewActionButton');
    await vi.waitFor(() => screen.getByTestId('overviewList'));
  };
  await showPlannedQuestion(app, 'Count the pallets', navigation);
  await countPallets('3');
  await press('confirmActionButton');
  await vi.waitFor(() => expect(app.questionText()).toBe('Did anything go wrong?'));
  await openOverview();
  await pressText('Loaded: 3 - Unloaded: 0');
  await countPallets('0');
  await openOverview();
  screen.getByText('Loaded: 0 - Unloaded: 0');

  await press('confirmActionButton');
  await pressText('Yes');
  await vi.waitFor(() => screen.getByTestId('commentedRow0'));
  await press('commentedRow0');
  await press('confirmActionButton');
  await vi.waitFor(() => expect(app.questionText()).toBe('Is there more to report?'));
  await openOverview();
  await pressText('Were there problems?');
  await vi.waitFor(() => screen.getByTestId('commentedRow0'));
  await press('commentedRow0');
  await openOverview();
  expect(app.state().activities.feedbacks.at(-1)?.entryData).toMatchObject({ problemItems: [] });
});

it.each([
  ['"Next"', 'confirmActionButton'],
  ['the overview', 'overviewActionButton'],
])('pallets that are typed just before %s count, however busy the phone is', async (_, button) => {
  await showPlannedQuestion(app, 'Count the pallets', navigation);
  await countPallets('3');
  await press('confirmActionButton');
  await vi.waitFor(() => expect(app.questionText()).toBe('Did anything go wrong?'));
  await press('overviewActionButton');
  await pressText('Loaded: 3 - Unloaded: 0');

  await vi.waitFor(() => screen.getByTestId('pallets_0_loaded'));
  const { promise: isIdle, resolve: becomeIdle } = Promise.withResolvers<void>();
  void inTurn(app.ActionType.Activity, () => isIdle);
  await countPallets('7');
  await press(button);
  await act(async () => becomeIdle());
  const lastAnswer = () => app.state().activities.feedbacks.at(-1)?.entryData;
  await vi.waitFor(() => expect(lastAnswer()).toMatchObject({ amountLoaded: 7 }));
});

it('an earlier answer does not turn up at the question that waits, however often he taps on a busy phone', async () => {
  await showPlannedQuestion(app, 'Count the pallets', navigation);
  await countPallets('3');
  await press('confirmActionButton');
  await vi.waitFor(() => expect(app.questionText()).toBe('Did anything go wrong?'));
  await press('overviewActionButton');
  await pressText('Loaded: 3 - Unloaded: 0');
  await vi.waitFor(() => screen.getByTestId('pallets_0_loaded'));

  const { promise: isIdle, resolve: becomeIdle } = Promise.withResolvers<void>();
  void inTurn(app.ActionType.Activity, () => isIdle);
  await press('overviewActionButton');
  await press('overviewActionButton');
  await act(async () => becomeIdle());
  await vi.waitFor(() => expect(app.questionText()).toBe('Did anything go wrong?'));
  expect(app.state().activities.lastAnswer).toBeUndefined();
});
