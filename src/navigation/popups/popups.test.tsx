import { act, cleanup, fireEvent, screen } from '@testing-library/react';
import { ActionType } from 'questionpath';
import { newAction } from 'questionpath/testing/newAction';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { IncompleteWorkflowPopupController } from '@/activities/reminders/IncompleteWorkflowPopupController';
import { WhatHappensPopupController } from '@/activities/reminders/WhatHappensPopupController';
import { FixedActionId } from '@/core/activity/FixedActionId';
import { defaultConfig } from '@/core/configuration/state/defaultConfig';
import { type PageId, PageIds } from '@/core/pages/PageIds';
import { type PageName, PageNames } from '@/core/pages/PageNames';
import { mainNavigationActions } from '@/core/pages/state/mainNavigationActions';
import { renderInApp } from '@/core/screens/testing/renderInApp';
import type { AppStore } from '@/core/store/storeTypes';
import { resetStore } from '@/core/store/testing/resetStore';
import { setSlices } from '@/core/store/testing/setSlices';
import { planningActions } from '@/planning/state/planningActions';
import { setAppState } from '@/platform/lifecycle/appState.node';
import { sound } from '@/platform/sound/sound.node';
import { ISCoreActions } from '@/questionpath/ISCoreActions';
import { questionPathActions } from '@/questionpath/questionPathActions';
import { MainScreenPopups } from './MainScreenPopups';

let store: AppStore;
beforeEach(() => {
  vi.spyOn(WhatHappensPopupController, 'restart').mockResolvedValue();
  vi.spyOn(IncompleteWorkflowPopupController, 'restart').mockResolvedValue();
  store = resetStore({
    config: { general: { ...defaultConfig.general, eventSound: 'RepetitiveBeep' } },
  });
  sound.playing = undefined;
  sound.starts = 0;
});
afterEach(() => {
  cleanup();
  setAppState('active');
});

const dispatch = (...actions: Parameters<AppStore['dispatch']>[0][]) =>
  act(() => {
    for (const action of actions) store.dispatch(action);
  });
const press = (testId: string) => fireEvent.click(screen.getByTestId(testId));

/** Shows a reminder with its sound, as the reminder controllers do. */
function remind(show: { type: string }) {
  dispatch(show);
  sound.playing = 'repeating';
}

function runWorkflow(fixedActionId = 0) {
  const workflow = newAction({ fixedActionId });
  const { activities } = store.getState().questionPath;
  setSlices(store, {
    questionPath: {
      activities: { ...activities, currentAction: workflow },
      qpDetails: { actionType: ActionType.Activity, visible: false },
    },
  });
}

test.each([
  { button: 'whatHappensPopupCloseBtn', opensList: false },
  { button: 'whatHappensCancelButton', opensList: false },
  { button: 'whatHappensGoToActButton', opensList: true },
])(
  'at a standstill $button ends the reminder and its sound, and opens the activities: $opensList',
  ({ button, opensList }) => {
    renderInApp(store, <MainScreenPopups />);
    dispatch(mainNavigationActions.changeCurrentPage(PageNames.SettingsTab, PageIds.Settings, true));
    remind(questionPathActions.showWhatHappensPopup(true));

    press(button);

    expect(screen.queryByText('Activity unknown')).toBeNull();
    expect(sound.playing).toBeUndefined();
    expect(WhatHappensPopupController.restart).toHaveBeenCalledOnce();
    const { mainNavigation, questionPath } = store.getState();
    expect(mainNavigation.visiblePage).toBe(opensList ? 'DriverActivitiesModule' : 'Settings');
    expect(questionPath.qpDetails).toEqual(
      opensList ? { actionType: ActionType.Activity, visible: false } : { visible: false },
    );
  },
);

test('a driver who is driving is told of the unfinished workflow, and cannot open it', () => {
  runWorkflow();
  setSlices(store, { driveState: { state: 'Driving' } });
  renderInApp(store, <MainScreenPopups />);
  remind(questionPathActions.showIncompleteWorkflowPopup(true));
  expect(screen.getByText(/^You are driving, but the workflow Loading is not finished/)).toBeDefined();
  expect(screen.queryByTestId('incompleteWorkflowActionGotoWf')).toBeNull();

  press('dialogActionButton');

  expect(screen.queryByText('Workflow incomplete')).toBeNull();
  expect(sound.playing).toBeUndefined();
  expect(IncompleteWorkflowPopupController.restart).toHaveBeenCalledOnce();
});

test.each([
  { button: 'incompleteWorkflowPopupCancelBtn', restarts: 1, visible: false, page: 'DriverActivitiesModule' },
  { button: 'incompleteWorkflowActionGotoWf', restarts: 0, visible: true, page: 'QuestionPath' },
])('while rolling the driver can open the workflow: $button', async ({ button, restarts, visible, page }) => {
  vi.spyOn(ISCoreActions, 'start').mockReturnValue(async () => undefined);
  runWorkflow();
  setSlices(store, { driveState: { state: 'Rolling' } });
  renderInApp(store, <MainScreenPopups />);
  remind(questionPathActions.showIncompleteWorkflowPopup(true));

  press(button);

  expect(IncompleteWorkflowPopupController.restart).toHaveBeenCalledTimes(restarts);
  expect(store.getState().questionPath).toMatchObject({
    showIncompleteWorkflowPopup: false,
    qpDetails: { visible },
  });
  await vi.waitFor(() => expect(store.getState().mainNavigation.visiblePage).toBe(page));
});

test('a repeating sound ends with its reminder, even if the vehicle drives off or the driver signs out', () => {
  const { unmount } = renderInApp(store, <MainScreenPopups />);
  remind(questionPathActions.showIncompleteWorkflowPopup(true));
  dispatch(questionPathActions.showIncompleteWorkflowPopup(false));
  expect(sound.playing).toBeUndefined();

  remind(questionPathActions.showWhatHappensPopup(true));
  unmount();
  expect(sound.playing).toBeUndefined();
});

const newPlanning = [
  planningActions.setShowModalPopUpFor('PlanningUpdatePopup', true),
  planningActions.setPlanningUpdatePopUpStatus(true),
];
const goTo = (name: PageName, id: PageId) => mainNavigationActions.changeCurrentPage(name, id, true);

test('the sound for new planning starts once, and ends with the notice', () => {
  renderInApp(store, <MainScreenPopups />);
  dispatch(...newPlanning);
  expect(screen.getByText('Planning update')).toBeDefined();
  dispatch(goTo(PageNames.SettingsTab, PageIds.Settings));
  expect(sound.starts).toBe(1);

  press('modalAltAction');
  expect(screen.queryByText('Planning update')).toBeNull();
  expect(sound.playing).toBeUndefined();
  expect(store.getState().planning.isPlanningChanged).toBe(true);
});

test('it is noted when the driver leaves a workflow for new planning', () => {
  renderInApp(store, <MainScreenPopups />);
  dispatch(goTo(PageNames.QuestionPath, PageIds.QuestionPath), ...newPlanning);

  press('modalAction');

  const { mainNavigation, planning } = store.getState();
  expect(mainNavigation.visiblePage).toBe('PlanningModule');
  expect(planning).toMatchObject({
    isPlanningChanged: false,
    isReloadRequired: true,
    planningUpdatePopUp: false,
    isGotoPlanningActionCalled: true,
  });
});

test('on the planning page new planning is silent until the driver leaves the page', () => {
  renderInApp(store, <MainScreenPopups />);
  dispatch(goTo(PageNames.PlanningModule, PageIds.PlanningModule), ...newPlanning);
  expect(screen.getByText('Planning update')).toBeDefined();
  expect(sound.starts).toBe(0);
  dispatch(goTo(PageNames.SettingsTab, PageIds.Settings));
  expect(sound.starts).toBe(1);
});

test('in the background new planning is silent until something changes while the app is open', () => {
  renderInApp(store, <MainScreenPopups />);
  setAppState('background');
  dispatch(...newPlanning);
  setAppState('active');
  expect(sound.starts).toBe(0);
  dispatch(goTo(PageNames.SettingsTab, PageIds.Settings));
  expect(sound.starts).toBe(1);
});

test('no notice about the planning appears at the beginning and the end of a shift', () => {
  runWorkflow(FixedActionId.EndDriver);
  renderInApp(store, <MainScreenPopups />);
  dispatch(...newPlanning, planningActions.setShowModalPopUpFor('HyperlinkError', true));
  expect(screen.queryByTestId('ModalPopupDialog')).toBeNull();
  expect(sound.starts).toBe(0);
});

test('the notice about a link that cannot be opened has no sound', () => {
  renderInApp(store, <MainScreenPopups />);
  dispatch(
    planningActions.setShowModalPopUpFor('PlanningUpdatePopup', true),
    planningActions.setShowModalPopUpFor('HyperlinkError', true),
  );
  expect(screen.queryByText('Planning update')).toBeNull();
  expect(screen.getByText('Link can’t be opened')).toBeDefined();
  expect(screen.queryByTestId('modalAltAction')).toBeNull();

  press('modalAction');
  expect(screen.queryByText('Link can’t be opened')).toBeNull();
  expect(sound.starts).toBe(0);
});
