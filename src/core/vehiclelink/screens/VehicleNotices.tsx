import { Alert } from 'component-kit/layout/Alert';
import { useDispatch, useSelector } from 'react-redux';
import { AutomaticSiginConstants } from '../../signin/state/accessStatuses';
import { automaticAuthenticationActions } from '../../signin/state/automaticAuthenticationActions';
import { useTexts } from '../../startup/useTexts';
import type { AppDispatch } from '../../store/AppStore';
import type { RootState } from '../../store/RootState';

/** Why the vehicle that the driver wanted did not come, or why none can be taken now. */
export function VehicleNotices() {
  const t = useTexts();
  const dispatch = useDispatch<AppDispatch>();
  const isDenied = useSelector(
    ({ automaticAuthenticationReducer }: RootState) =>
      automaticAuthenticationReducer.vehicleAccessStatus === AutomaticSiginConstants.Denied,
  );
  const isConnectionLost = useSelector(
    ({ linkVehicleReducer }: RootState) => linkVehicleReducer.errorAlertVisible,
  );
  return (
    <>
      {isDenied && (
        <Alert
          type="info"
          title={t('selectVehicle.AutomaticSignouttitle', 'Select another vehicle')}
          message={t(
            'selectVehicle.AutomaticSignoutDescription',
            'The vehicle you were trying to sign in is unavailable.',
          )}
          close
          onClose={() => dispatch(automaticAuthenticationActions.updateVehicleAccessStatus())}
        />
      )}
      {isConnectionLost && (
        <Alert
          type="warning"
          message={t(
            'selectVehicle.AutomaticSignoutDescriptions',
            'Connection to server lost. We will be right back.',
          )}
        />
      )}
    </>
  );
}
