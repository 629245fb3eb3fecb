import { expect, it } from 'vitest';
import { ProfileActions as actions } from './profileActions';
import { type ProfileState, profileReducer, profileStartState } from './profileReducer';

const run = (state: ProfileState, ...steps: Parameters<typeof profileReducer>[1][]) =>
  steps.reduce(profileReducer, state);

const sending = run(
  profileStartState,
  actions.setSignOutCardViewState(true),
  actions.showQueueRequestDialog(true),
);

it('counts the batches that are sent before a sign-out', () => {
  const halfway = run(sending, actions.updateRequestCount(3), actions.updateQueueProgress());
  expect(halfway).toMatchObject({ queueRequestCount: 1, queueRequestProgress: '0.3' });
  const done = run(halfway, actions.updateQueueProgress(), actions.updateQueueProgress());
  expect(done.queueRequestProgress).toBe('1.0');
  expect(run(sending, actions.updateRequestCount(0)).queueRequestProgress).toBe(1);
});

it('reports a failed batch only while the dialog is sending', () => {
  const failed = run(sending, actions.updateRequestCount(3), actions.updateQueueProgress(true));
  expect(failed).toMatchObject({ isErrorInSendingQueueRequest: true, queueRequestCount: 0 });
  expect(run(failed, actions.onTryAgain())).toEqual(sending);
  expect(run(failed, actions.resetSignoutStates())).toEqual({ ...profileStartState, showProfileCard: true });

  const closed = run(profileStartState, actions.updateRequestCount(3), actions.updateQueueProgress(true));
  expect(closed).toMatchObject({ isErrorInSendingQueueRequest: false, queueRequestCount: 1 });
});
