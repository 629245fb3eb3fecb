import { useEffect } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import type { RootState } from '@/core/store/storeTypes';
import { authenticationStates } from '@/signin/state/authStates';
import { lastWords } from './data/lastWords';
import { scheduleStartState } from './state/ScheduleState';
import { scheduleActions } from './state/scheduleActions';

/**
 * The next driver must neither see the trips of the last nor report his position. It watches the state, since a
 * forced sign-out takes no steps and another ends the app. Stored workflows and silenced hints stay.
 */
export function ScheduleCleaner(): null {
  const dispatch = useDispatch();
  const isSignedOut = useSelector(
    ({ auth, _persist }: RootState) =>
      _persist.rehydrated && auth.loggedInState === authenticationStates.logged_out,
  );
  useEffect(() => {
    if (!isSignedOut) return;
    dispatch(scheduleActions.setLegs(scheduleStartState.legs));
    dispatch(scheduleActions.closeLeg());
    lastWords.outdate();
    dispatch(scheduleActions.setNotificationPayload(null));
    dispatch(scheduleActions.setShowNotificationPopup(false));
    const { x, y } = scheduleStartState.location;
    dispatch(scheduleActions.setLocationForFeedback(x, y));
    // Until the office has answered, nobody knows that he has no trips.
    dispatch(scheduleActions.setisLoadingLegs(true));
  }, [dispatch, isSignedOut]);
  return null;
}
