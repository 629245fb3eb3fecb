import { Button } from 'component-kit/basics/Button';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Alert } from 'component-kit/layout/Alert';
import { useTheme } from 'component-kit/themes/useTheme';
import { useEffect, useEffectEvent } from 'react';
import { StyleSheet, View } from 'react-native';
import Svg, { Circle, Path, Rect } from 'react-native-svg';
import { useDispatch, useSelector } from 'react-redux';
import { settingActions } from '@/core/device/state/settingActions';
import { duties } from '@/core/duties';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { FullScreenLoader } from '@/core/screens/FullScreenLoader';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import { BottomBar } from '@/signin/screens/frame/pageParts';
import { SetupPageTemplate } from '@/signin/screens/frame/SetupPageTemplate';
import { companyActions } from '@/signin/state/companyActions';
import { type CompanyAction, companyActionTypes } from '@/signin/state/companyReducer';
import { linkVehicleActions } from '../state/linkVehicleActions';
import { type RefusedVehicle, useVehicleChoice } from './useVehicleChoice';
import { VehicleChoice } from './VehicleChoice';

/**
 * The page on which a driver of the fleet platform gets a vehicle: by his driver card, or from the list. When he
 * changes to another vehicle, it covers the main screen.
 */
export function SelectVehicle() {
  const t = useTranslate();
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
    duties()
      .syncConversations(false)
      .catch((error) =>
        logger.warn(LogFeatures.SELECTVEHICLEV2, 'SelectVehicle | conversations not synced', String(error)),
      );
    dispatch(settingActions.setTachoPresent(false));
    dispatch(companyActions.setSearchedVehicleList([]));
    dispatch(settingActions.skipVehicle(true));
    // Otherwise the list would open again over the main screen at the next vehicle.
    dispatch(settingActions.switchCompanyOrVehicle(false));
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

/** Resets the state of this page, which is saved with the rest of the store, for the next visit. */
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
    // The app may have been closed during a search.
    dispatch(linkVehicleActions.updateLoaderState(false));
    return () => clean();
  }, [dispatch]);
}

/** A driver card that is inserted into the left slot of a tachograph. */
function TachographPicture() {
  const { palette, tokens } = useTheme().colors;
  const { main, dark } = palette.primary;
  const light = tokens.background.primary;
  return (
    <Svg width={280} height={220} viewBox="0 0 280 220">
      <Rect x={10} y={10} width={260} height={92} rx={10} fill={dark} />
      <Rect x={92} y={24} width={96} height={34} rx={4} fill={tokens.surface.info.default} />
      <Path d="M102 36h44M102 46h64" stroke={dark} strokeWidth={4} strokeLinecap="round" />
      <Circle cx={112} cy={80} r={6} fill={light} />
      <Circle cx={140} cy={80} r={6} fill={light} />
      <Circle cx={168} cy={80} r={6} fill={light} />
      <Rect x={22} y={76} width={58} height={8} rx={4} fill={light} />
      <Rect x={200} y={76} width={58} height={8} rx={4} fill={light} />
      <Rect
        x={26}
        y={136}
        width={50}
        height={74}
        rx={6}
        fill={tokens.background.primary}
        stroke={main}
        strokeWidth={4}
      />
      <Rect x={36} y={146} width={16} height={14} rx={3} fill={main} />
      <Path d="M36 174h30M36 186h30M36 198h18" stroke={main} strokeWidth={4} strokeLinecap="round" />
      <Path
        d="M51 126V96M41 106l10-10 10 10"
        fill="none"
        stroke={main}
        strokeWidth={5}
        strokeLinecap="round"
        strokeLinejoin="round"
      />
    </Svg>
  );
}

/** Says why the driver is back at the list. */
function RefusedVehicleNotice({ vehicle, reason }: RefusedVehicle) {
  const t = useTranslate();
  const name = vehicle.licensePlate || vehicle.displayName || '';
  const message = reason
    ? t('selectVehicle.refused', 'You can’t take {{name}}: {{reason}}', { name, reason })
    : t('selectVehicle.taken', 'Another driver has {{name}}. Choose another vehicle.', { name });
  return <Alert testID="refusedVehicle" type="error" message={message} containerStyle={styles.notice} />;
}

const styles = StyleSheet.create({
  notice: { marginHorizontal: 16, marginTop: 16 },
  picture: { flex: 1, alignItems: 'center', justifyContent: 'center' },
});
