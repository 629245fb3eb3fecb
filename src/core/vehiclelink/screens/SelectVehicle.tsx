import { Button } from 'component-kit/basics/Button';
import { useEffect, useEffectEvent } from 'react';
import { StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { settingActions } from '../../device/state/settingActions';
import { featureDuties } from '../../featureDuties';
import { LogFeatures } from '../../logging/LogFeatures';
import { logger } from '../../logging/logger';
import { FullScreenLoader } from '../../screens/FullScreenLoader';
import { BottomBar } from '../../signin/screens/BottomBar';
import { SetupPageTemplate } from '../../signin/screens/SetupPageTemplate';
import type { CompanyAction } from '../../signin/state/CompanyAction';
import { companyActions } from '../../signin/state/companyActions';
import { companyActionTypes } from '../../signin/state/companyActionTypes';
import { useTexts } from '../../startup/useTexts';
import type { AppDispatch } from '../../store/AppStore';
import type { RootState } from '../../store/RootState';
import { linkVehicleActions } from '../state/linkVehicleActions';
import { RefusedVehicleNotice } from './RefusedVehicleNotice';
import { TachographPicture } from './TachographPicture';
import { useVehicleChoice } from './useVehicleChoice';
import { VehicleChoice } from './VehicleChoice';

/**
 * Where a driver of the fleet platform gets a vehicle: by the driver card, or one from the list. Also lies over the
 * main screen while the driver switches to another vehicle.
 */
export function SelectVehicle() {
  const t = useTexts();
  const dispatch = useDispatch<AppDispatch>();
  const { isTachoPresent, switchCompanyOrVehicle: isSwitching } = useSelector(
    ({ setting }: RootState) => setting,
  );
  const company = useSelector((state: RootState) => state.company.selectedCompany.companyName);
  const { isRequested, refused, choose } = useVehicleChoice();
  useConnectionNotice();
  useCleanListState();

  if (isRequested) return <FullScreenLoader content={t('selectVehicle.loadingText', 'Loading...')} />;

  const companyName = company || t('selectVehicle.ownCompany', 'your company');
  const close = () => {
    if (!isSwitching) {
      dispatch(settingActions.setTachoPresent(true));
      return;
    }
    dispatch(settingActions.skipVehicle(true));
    dispatch(settingActions.switchCompanyOrVehicle(false));
    dispatch(companyActions.setVehicleListOffset(0));
  };
  const skip = () => {
    featureDuties
      .syncConversations?.(false)
      .catch((error) =>
        logger.warn(LogFeatures.SELECTVEHICLEV2, 'SelectVehicle | conversations not synced', String(error)),
      );
    dispatch(settingActions.setTachoPresent(false));
    dispatch(companyActions.setSearchedVehicleList([]));
    dispatch(settingActions.skipVehicle(true));
    dispatch(companyActions.setVehicleListOffset(0));
  };
  return (
    <SetupPageTemplate
      title={t('selectVehicle.title', 'Select vehicle')}
      helperText={
        isTachoPresent
          ? t(
              'selectVehicle.tachoSubtitle',
              'Insert your driver card for {{companyName}} into the tachograph.',
              {
                companyName,
              },
            )
          : t('selectVehicle.subtitle', 'Choose the vehicle that you drive for {{companyName}}.', {
              companyName,
            })
      }
      iconName={(isSwitching || !isTachoPresent) && 'close'}
      iconOnPress={close}
    >
      {isTachoPresent ? (
        <View style={styles.picture}>
          <TachographPicture />
        </View>
      ) : (
        <>
          {refused && <RefusedVehicleNotice {...refused} />}
          <VehicleChoice onChoose={(vehicle) => void choose(vehicle)} />
        </>
      )}
      <BottomBar>
        <Button testID="skipVehicle" variant="outlined" onPress={skip}>
          {t('selectVehicle.skip', 'Skip')}
        </Button>
        {isTachoPresent && (
          <Button testID="selectManually" onPress={() => dispatch(settingActions.setTachoPresent(false))}>
            {t('selectVehicle.selectManually', 'Select Manually')}
          </Button>
        )}
      </BottomBar>
    </SetupPageTemplate>
  );
}

/** Tells the driver while the network is away. */
function useConnectionNotice(): void {
  const dispatch = useDispatch<AppDispatch>();
  const isConnected = useSelector(({ device }: RootState) => device.isConnected);
  const isFetching = useSelector(({ company }: RootState) => company.selectedCompany.loadingStates);
  useEffect(() => {
    dispatch(linkVehicleActions.updateConnectionErrAlert(isConnected === false));
  }, [isConnected, dispatch]);
  useEffect(() => {
    if (isFetching && isConnected === false) dispatch(companyActions.setVehicleFetching(false));
  }, [isFetching, isConnected, dispatch]);
}

/** What only this page needs is saved with the rest of the state. It must not be there for the next visit. */
function useCleanListState(): void {
  const dispatch = useDispatch<AppDispatch>();
  const clean = useEffectEvent(() => {
    const { setPaginationError, setTachoLinkedVehicles, setSearchedTachoVehicles } = companyActionTypes;
    dispatch({ type: setPaginationError, payload: false } satisfies CompanyAction);
    dispatch({ type: setTachoLinkedVehicles, payload: [] } satisfies CompanyAction);
    dispatch({ type: setSearchedTachoVehicles, payload: [] } satisfies CompanyAction);
    dispatch(linkVehicleActions.updateConnectionErrAlert(false));
    dispatch(linkVehicleActions.updateLoaderState(false));
    dispatch(companyActions.setCurrentRecentVehicleList([]));
  });
  useEffect(() => {
    // The app may have been closed in the middle of a search.
    dispatch(linkVehicleActions.updateLoaderState(false));
    return () => clean();
  }, [dispatch]);
}

const styles = StyleSheet.create({
  picture: { flex: 1, alignItems: 'center', justifyContent: 'center' },
});
