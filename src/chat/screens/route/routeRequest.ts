import { getRouteBody } from '@/activities/drivestate/getRouteBody';
import { messagingV2Actions } from '@/chat/state/messagingV2Actions';
import { duties } from '@/core/duties';
import type { AppThunk } from '@/core/store/storeTypes';
import { withinTime } from '@/core/utils/promises';
import { getCurrentPosition } from '@/platform/location/currentPosition';

/** Clears the last route, and the message that there was none. */
const forgetRoute = (): AppThunk => (dispatch, getState) => {
  const { searchRouteError, locations } = getState().conversations;
  if (searchRouteError) dispatch(messagingV2Actions.setTolmarError(false));
  if (locations.length > 0) dispatch(messagingV2Actions.setTolmarCoordinates([]));
};

export const endRoutePreview = (): AppThunk => (dispatch, getState) => {
  if (getState().conversations.navigationCoordinates) dispatch(messagingV2Actions.showTolmarNavigation(null));
  dispatch(forgetRoute());
};

const positionTime = 15_000;

/** Asks for the way from the driver's position to that of a message. The answer comes into the state. */
export const requestRoute = (): AppThunk<Promise<void>> => async (dispatch, getState) => {
  const destination = getState().conversations.navigationCoordinates;
  if (!destination) return;
  dispatch(forgetRoute());
  const start = await withinTime(positionTime, getCurrentPosition()).catch(
    () => getState().driveState.location,
  );
  const { conversations, device } = getState();
  if (conversations.navigationCoordinates !== destination) return;
  // Without a start or a network, no answer would ever come.
  if (!start || !device.isConnected) dispatch(messagingV2Actions.setTolmarError(true));
  else await duties().requestBestRoute(getRouteBody(destination, start));
};
