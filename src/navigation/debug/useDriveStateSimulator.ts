import { useRef } from 'react';
import { useDispatch } from 'react-redux';
import type { DriveStateResult } from '../../activities/data/DriveStateResult';
import { driveStateActions } from '../../activities/state/driveStateActions';
import { trackingConstants } from '../../core/constants/trackingConstants';
import { featureDuties } from '../../core/featureDuties';
import { LogFeatures } from '../../core/logging/LogFeatures';
import { logger } from '../../core/logging/logger';
import type { AppDispatch } from '../../core/store/AppStore';
import { tryStep } from '../tryStep';

const { DRIVING, ROLLING, STANDSTILL, STOPPING } = trackingConstants;
const timeOfTransition = 60_000;

/** What a vehicle that rolls or stops comes to by itself. */
const followUps: Readonly<Record<string, string>> = { [ROLLING]: DRIVING, [STOPPING]: STANDSTILL };

/** Puts the app into a drive state as if the position had told it so. Any step takes the place of one to come. */
export function useDriveStateSimulator(): (state: string) => void {
  const dispatch = useDispatch<AppDispatch>();
  const transition = useRef<ReturnType<typeof setTimeout>>(undefined);

  const simulate = (state: string) => {
    clearTimeout(transition.current);
    transition.current = undefined;
    const driveState = driveStateOf(state);
    logger.info(LogFeatures.GENERAL, 'DebugInfoBlock | set drivestate: ', state);
    void tryStep('simulated drive state', async () => {
      await dispatch(driveStateActions.setDriveState(driveState));
      await featureDuties.handleDriveState?.(driveState);
    });
    const next = followUps[state];
    if (next) transition.current = setTimeout(() => simulate(next), timeOfTransition);
  };
  return simulate;
}

function driveStateOf(state: string): DriveStateResult {
  const isMoving = state === DRIVING || state === ROLLING;
  return {
    state,
    location: { latitude: 50.123456, longitude: 2.123456, speed: isMoving ? 30 : 0, time: Date.now() },
  };
}
