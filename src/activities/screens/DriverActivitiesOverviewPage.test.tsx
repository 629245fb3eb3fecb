import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { TranslateContext } from 'component-kit/i18n/TranslateContext';
import { type Action, ActionType } from 'questionpath';
import { Provider } from 'react-redux';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { Activity } from '@/core/activity/Activity';
import { questionPathLoadingStates as states } from '@/core/constants/questionPathLoadingStates';
import type { PageProps } from '@/core/pages/pageRegistry';
import { i18n } from '@/core/startup/i18n';
import { store } from '@/core/store/store';
import type { RootState } from '@/core/store/storeTypes';
import { type SliceFields, setSlices } from '@/core/store/testing/setSlices';
import { TextCache } from '@/core/textcache/TextCache';
import { ISCoreActions } from '@/questionpath/ISCoreActions';
import { questionPathActions } from '@/questionpath/questionPathActions';
import { WhatHappensPopupController } from '../reminders/WhatHappensPopupController';
import { DriverActivitiesOverviewPage } from './DriverActivitiesOverviewPage';

vi.mock('@/core/pages/HeaderBarHandler', () => ({ HeaderBarHandler: () => null }));

const action = (id: number, actionType: ActionType) =>
  ({ id, actionType, textId: id, planningEntryCount: 0 }) as Action;
const loading = action(1003, ActionType.Activity);
const defect = action(1101, ActionType.Registration);
const question = { id: 1 } as RootState['questionPath']['activities']['currentQuestion'];

const change = (changes: SliceFields) => act(() => setSlices(store, changes));
function changePath(
  kind: 'activities' | 'registrations',
  fields: Partial<RootState['questionPath']['activities']>,
) {
  change({ questionPath: { [kind]: { ...store.getState().questionPath[kind], ...fields } } });
}
const configure = (unplannedActivities: RootState['config']['atWork']['unplannedActivities']) =>
  change({ config: { atWork: { ...store.getState().config.atWork, unplannedActivities } } });
const drive = (state: string) => change({ driveState: { state } });
const page = () => store.getState().mainNavigation.visiblePage;

const open = () =>
  render(
    <TranslateContext value={(key, text, values) => i18n.t(key, text, values)}>
      <Provider store={store}>
        <DriverActivitiesOverviewPage navigation={{} as PageProps['navigation']} />
      </Provider>
    </TranslateContext>,
  );
const items = () => screen.queryAllByTestId('qpActionListItem').map(({ textContent }) => textContent);
const hasText = (text: string | RegExp) => Boolean(screen.queryByText(text));

beforeEach(() => {
  store.dispatch({ type: 'LOGOUT' });
  store.dispatch({ type: 'SET_DEVICE_TYPE', deviceType: 'phone' });
  TextCache.loadData(
    1,
    [
      { textId: 1003, text: 'Loading' },
      { textId: 1101, text: 'Defect' },
    ],
    [],
  );
  const idle = {
    loadingState: states.init,
    currentAction: undefined,
    currentQuestion: undefined,
    feedbacks: [],
  };
  changePath('activities', { ...idle, actions: [loading] });
  changePath('registrations', { ...idle, actions: [defect] });
  configure('AvailableActivitiesAndRegistrations');
  drive('Standstill');
  change({
    mainNavigation: { visiblePageId: 5, visiblePage: 'DriverActivitiesModule' },
    activityReducer: { currentActivity: undefined, actionListTabIndex: 0 },
  });
});
afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

describe('the list of actions', () => {
  it('has two tabs and remembers the chosen one', () => {
    change({ profile: { showProfileCard: true } });
    open();
    expect(items()).toEqual(['Loading']);
    fireEvent.click(screen.getByText('Registrations'));
    expect(items()).toEqual(['Defect']);
    expect(store.getState().profile.showProfileCard).toBe(false);
    cleanup();
    open();
    expect(items()).toEqual(['Defect']);
  });

  it('has no tabs when only one kind can be started', () => {
    change({ activityReducer: { actionListTabIndex: 1 } });
    configure('AvailableActivitiesOnly');
    open();
    expect([screen.queryByRole('tab'), items()]).toEqual([null, ['Loading']]);
    configure('AvailableActivitiesAndRegistrations');
    expect(screen.queryAllByRole('tab')).toHaveLength(2);
    changePath('activities', { actions: [] });
    expect([screen.queryByRole('tab'), items()]).toEqual([null, ['Defect']]);
  });

  it('offers no activities while driving, but registrations', () => {
    drive('Driving');
    open();
    expect(items()).toEqual([]);
    expect(hasText("You can't select a new activity while you are driving")).toBe(true);
    fireEvent.click(screen.getByText('Registrations'));
    expect(items()).toEqual(['Defect']);
  });
});

describe('a workflow that is not complete', () => {
  beforeEach(() => {
    change({ mainNavigation: { visiblePageId: 14 } });
    changePath('activities', {
      loadingState: states.qpReady,
      currentAction: loading,
      currentQuestion: question,
    });
  });

  it('blocks the other actions of its kind, and can be resumed', async () => {
    const start = vi.spyOn(ISCoreActions, 'start').mockReturnValue(async () => true);
    open();
    expect(items()).toEqual([]);
    expect(hasText('Complete "Loading" before you start another activity.')).toBe(true);
    fireEvent.click(screen.getByTestId('ongoingActivity'));
    await act(async () => undefined);
    expect(start.mock.calls[0]?.[0]).toBe(loading);
    expect(page()).toBe('QuestionPath');
    expect(store.getState().questionPath.qpDetails).toEqual({
      actionType: ActionType.Activity,
      visible: true,
    });
  });

  it('can be resumed only when the vehicle stands', () => {
    const start = vi.spyOn(ISCoreActions, 'start').mockReturnValue(async () => true);
    drive('Driving');
    open();
    expect(hasText(/^While you drive you cannot/)).toBe(true);
    fireEvent.click(screen.getByTestId('ongoingActivity'));
    expect(start).not.toHaveBeenCalled();
    drive('Standstill');
    fireEvent.click(screen.getByTestId('ongoingActivity'));
    expect(start).toHaveBeenCalledOnce();
  });

  it('continues where the driver left it, for a registration too', async () => {
    const fetchPath = vi.spyOn(questionPathActions, 'startTraverser').mockReturnValue(async () => undefined);
    changePath('registrations', { loadingState: states.qpReady, currentAction: defect });
    open();
    fireEvent.click(screen.getByText('Registrations'));
    expect(hasText('Complete "Defect" before you start another registration.')).toBe(true);
    fireEvent.click(screen.getByTestId('ongoingRegistration'));
    await act(async () => undefined);
    expect(fetchPath).toHaveBeenCalledWith(defect);
    expect(page()).toBe('QuestionPath');
  });
});

describe('a started action', () => {
  it('takes the driver to its questions once they are there, if he is still here', () => {
    open();
    changePath('activities', { loadingState: states.qpLoading, currentAction: loading });
    expect(page()).toBe('DriverActivitiesModule');
    changePath('activities', { loadingState: states.qpReady });
    expect(page()).toBe('QuestionPath');
    expect(store.getState().mainNavigation.qpOpenedFrom).toBe('DriverActivitiesModule');
  });

  it('is started only once by quick taps, and again by a later tap', async () => {
    vi.useFakeTimers();
    let started = () => {};
    const running = new Promise<boolean>((resolve) => (started = () => resolve(false)));
    const start = vi.spyOn(ISCoreActions, 'start').mockReturnValue(() => running);
    open();
    const tapAfter = (milliseconds: number) =>
      act(async () => {
        await vi.advanceTimersByTimeAsync(milliseconds);
        fireEvent.click(screen.getByText('Loading'));
      });
    await tapAfter(0);
    await tapAfter(3000);
    started();
    await tapAfter(300);
    await tapAfter(800);
    await tapAfter(800);
    expect(start).toHaveBeenCalledOnce();
    await tapAfter(1000);
    expect(start).toHaveBeenCalledTimes(2);
  });

  it('does not take the driver away from another page, nor to its questions when he comes back', () => {
    change({ mainNavigation: { visiblePageId: 14, visiblePage: 'PlanningModule' } });
    open();
    changePath('activities', { loadingState: states.qpReady, currentAction: loading });
    change({ mainNavigation: { visiblePageId: 5, visiblePage: 'DriverActivitiesModule' } });
    expect(page()).toBe('DriverActivitiesModule');
  });

  it('is confirmed by a notice that closes by itself when it has no questions', async () => {
    vi.useFakeTimers();
    vi.spyOn(ISCoreActions, 'start').mockReturnValue(async () => false);
    open();
    fireEvent.click(screen.getByText('Registrations'));
    fireEvent.click(screen.getByText('Defect'));
    changePath('registrations', { loadingState: states.qpNotFound });
    expect(hasText('Defect action started')).toBe(true);
    act(() => void vi.advanceTimersByTime(6000));
    expect(hasText('Defect action started')).toBe(false);
  });
});

it('a standstill starts the reminder once', () => {
  const start = vi.spyOn(WhatHappensPopupController, 'start').mockResolvedValue();
  open();
  const standstill = () => new Activity(1, undefined, 2, 'Standstill', undefined, new Date());
  change({ activityReducer: { currentActivity: standstill() } });
  change({ activityReducer: { currentActivity: standstill() } });
  expect(start).toHaveBeenCalledOnce();
});

it('the status shows the present duration, in the language of the driver', () => {
  vi.useFakeTimers({ now: 0 });
  vi.spyOn(i18n, 't').mockImplementation(((name: string, text: string, values?: Record<string, string>) => {
    if (name === 'driverActivity.driving_activity') return 'Rijden';
    const isStatus = name === 'driverActivityOverview.noOpenWorkflowsV2';
    return isStatus ? `${values?.activity} ${values?.time}` : text;
  }) as typeof i18n.t);
  change({
    activityReducer: { currentActivity: new Activity(1, undefined, 1, 'Driving', undefined, new Date(0)) },
  });
  open();
  expect(screen.getByTestId('ongoingStatus').textContent).toBe('Rijden (00:00)');
  act(() => void vi.advanceTimersByTime(61_000));
  expect(screen.getByTestId('ongoingStatus').textContent).toBe('Rijden (00:01)');
});

it('the history opens in the stack of activity pages', () => {
  open();
  fireEvent.click(screen.getByTestId('historyButton'));
  expect(store.getState().activityReducer).toMatchObject({
    visiblePageId: 9,
    visiblePageName: 'DriverActivityHistory',
  });
});
