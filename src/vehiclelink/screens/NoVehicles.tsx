import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { EmptyState } from 'component-kit/layout/EmptyState';
import { StyleSheet } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { BriefLoader } from '@/core/screens/BriefLoader';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import { fetchFirstVehicles } from './fetchFirstVehicles';

/** Shown in place of the list while there are no vehicles to choose from. Says why. */
export function NoVehicles({ isExpectingMore }: { isExpectingMore: boolean }) {
  const t = useTranslate();
  const dispatch = useDispatch<AppDispatch>();
  const { vehicleList, tachoLinkedVehicles, paginationError, loadingStates } = useSelector(
    ({ company }: RootState) => company.selectedCompany,
  );
  const isConnected = useSelector(({ device }: RootState) => !!device.isConnected);
  if (isExpectingMore || (loadingStates && isConnected)) return <BriefLoader isLoading />;

  const hasHeldVehicles = tachoLinkedVehicles.length > 0;
  if (vehicleList?.length === 0 && hasHeldVehicles) {
    return (
      <EmptyState
        color="info"
        icon={<Icon type="icomoon">truck-and-car</Icon>}
        title={t('selectVehicle.allVehicleInUseTitle', 'All vehicles are in use')}
        subtitle={t('selectVehicle.allVehicleInuseSubtitle', 'Please try after some time')}
        containerStyle={styles.state}
      />
    );
  }
  if (!vehicleList || hasHeldVehicles || paginationError) {
    return (
      <EmptyState
        color="error"
        icon={<Icon>error-outline</Icon>}
        title={t('selectVehicle.errorTitle', 'An error occurred while loading.\n Please try again')}
        action={t('selectVehicle.reload', 'Reload')}
        onAction={() => dispatch(fetchFirstVehicles())}
        containerStyle={styles.state}
      />
    );
  }
  return (
    <EmptyState
      color="info"
      icon={<Icon type="icomoon">truck-and-car</Icon>}
      title={t('selectVehicle.noVehicleTitle', 'No vehicles found')}
      containerStyle={styles.state}
    />
  );
}

const styles = StyleSheet.create({ state: { padding: 24 } });
