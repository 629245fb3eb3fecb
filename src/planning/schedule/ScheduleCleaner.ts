import { useEffect } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import type { RootState } from '@/core/store/storeTypes';
import { authenticationStates } from '@/signin/state/authStates';
import { lastWords } from './data/lastWords';
import { scheduleStartState } from './state/ScheduleState';
import { scheduleActions } from './state/scheduleActions';

/**
 * Clears trips and position after the sign-out, so that the next driver neither sees nor reports them. Reacts to the
 * state, since some sign-outs skip the usual steps or close the app. Stored workflows and silenced hints stay.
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
    // The next driver's list counts as loading, and not as empty, until the office has answered.
    dispatch(scheduleActions.setisLoadingLegs(true));
  }, [dispatch, isSignedOut]);
  return null;
}
