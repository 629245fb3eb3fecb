import { useEffect, useRef } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import type { RootState } from '@/core/store/storeTypes';
import { isStandstillState } from '../history/activityNames';
import { compareDates } from '../history/historyDates';
import { DriveStateActions, DriveStateEventType } from '../state/driveStateEventActions';

const { DRIVING, ROLLING, STANDSTILL, UNKNOWN } = DriveStateEventType;

/** Decides whether a fleet driver may begin an activity. Shows nothing. */
export function DriveStateHandler(): null {
  const dispatch = useDispatch();
  const { driveState, timestamp } = useSelector(
    ({ driveStateEvents }: RootState) => driveStateEvents.currentDriveState,
  );
  const isMoving = driveState === ROLLING || driveState === DRIVING;
  const isOnline = useSelector(
    ({ bffReducer, device }: RootState) =>
      Boolean(bffReducer.connectionState) && device.comUnitConnectionState && device.isConnected === true,
  );
  const assetId = useSelector(
    ({ linkVehicleReducer }: RootState) => (linkVehicleReducer.selectedVehicle || undefined)?.assetId,
  );

  const lastAssetId = useRef(assetId);
  // biome-ignore lint/correctness/useExhaustiveDependencies: an event without a vehicle stays until the next link
  useEffect(() => {
    // The drive state of another vehicle says nothing about this one, which may report nothing for hours.
    const isOther = lastAssetId.current !== undefined && lastAssetId.current !== assetId;
    lastAssetId.current = assetId;
    if ((assetId && !isOther) || driveState === UNKNOWN) return;
    const info = { isAssetLinked: Boolean(assetId), driveState };
    logger.info(LogFeatures.DRIVESTATE, 'DriveStateHandler | Resetting drive states - info: ', info);
    dispatch(DriveStateActions.resetDriveStates());
  }, [assetId]);

  // The event of a stop can get lost on its way to a locked phone, but the history shows the stop as well.
  const standsSince = useSelector(({ activities }: RootState) => {
    const newest = activities.activityGroup[0]?.data[0];
    const isStanding =
      newest?.assetId === assetId && !newest?.endTime && isStandstillState(newest?.activityType);
    return isStanding ? newest?.startTime : undefined;
  });
  useEffect(() => {
    if (!isMoving || !standsSince || !compareDates(standsSince, timestamp, '>')) return;
    dispatch(DriveStateActions.updateDriveStates({ driveState: STANDSTILL, timestamp: standsSince }));
  }, [isMoving, standsSince, timestamp, dispatch]);

  useEffect(() => {
    // Without a connection the app cannot learn that the drive has ended.
    const isEnabled = !isOnline || !isMoving;
    logger.info(
      LogFeatures.DRIVESTATE,
      `DriveStateHandler | Switching isActivitySelectionEnabled to: ${isEnabled}, info: `,
      { isOnline, driveState },
    );
    dispatch(DriveStateActions.setIsActivitySelectionEnabled(isEnabled));
  }, [isMoving, driveState, isOnline, dispatch]);

  return null;
}
