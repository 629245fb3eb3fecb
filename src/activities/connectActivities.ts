import { provideFeatureDuties } from '../core/featureDuties';
import { store } from '../core/store/store';
import { FixedActionId } from '../instructionset/store/FixedActionId';
import { onPosition } from '../platform/backgroundLocation';
import { setNeighbours } from '../questionpath/neighbours';
import { DriverActivityModule } from './DriverActivityModule';
import { TrackingModule } from './drivestate/TrackingModule';
import { handleActivityForUnlinkEvent } from './history/handleActivityForUnlinkEvent';
import { activityActions } from './state/activityActions';
import { activityActionsV2 } from './state/activityActionsV2';
import { activityActionThunks } from './state/activityActionThunks';
import { activityReports } from './state/activityReports';
import { driveStateActions } from './state/driveStateActions';

/** Makes activities known to what they are built on. The app calls it once at its start. */
export function connectActivities(): void {
  const { insertActivity, insertVehicle, sendRegistration } = activityActionThunks;
  setNeighbours({
    insertActivity,
    insertActivitySender: (activity) => store.dispatch(activityReports.send(activity)),
    sendRegistration,
    setActionListTabIndex: (index) => (dispatch) => {
      dispatch(activityActions.setActionListTabIndex(index));
    },
  });
  onPosition((position) => TrackingModule.setNewLocation(position));
  provideFeatureDuties({
    startTracking: () => TrackingModule.startTracking(),
    stopTracking: () => TrackingModule.stopTracking(),
    handleDriveState: (driveState) => DriverActivityModule.setDriveState(driveState),
    loadLocations: () => store.dispatch(driveStateActions.loadLocations()),
    sendEndRegistration: (date) => store.dispatch(sendRegistration(FixedActionId.End, date)),
    insertVehicle: (id, code, licensePlate) => store.dispatch(insertVehicle(Number(id), code, licensePlate)),
    handleActivityForUnlinkEvent,
    setDataSyncing: (flag) => {
      store.dispatch(activityActionsV2.setDataSyncing(flag));
    },
    enableDriverActivitySelection: (flag) => {
      store.dispatch(activityActionsV2.enableDriverActivitySelection(flag));
    },
  });
}
