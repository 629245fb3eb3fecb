import { Typography } from 'component-kit/basics/Typography';
import { Alert } from 'component-kit/layout/Alert';
import { formatDateTime } from 'component-kit/utils/formatDateTime';
import { StyleSheet } from 'react-native';
import { useSelector } from 'react-redux';
import { useTexts } from '../../startup/useTexts';
import type { RootState } from '../../store/RootState';
import { ForceLogoutVehicleItem } from './ForceLogoutVehicleItem';

/** Another driver took the vehicle: since when, and which one it is. */
export function ForcedLogoutNotice() {
  const t = useTexts();
  const data = useSelector(({ auth }: RootState) => auth.forceLogoutData);
  const vehicle = useSelector(({ auth }: RootState) => auth.linkedVehicles.at(-1));
  return (
    <>
      <Typography>{formatDateTime(data?.Date, 'hh:mm A - MMM DD, YYYY')}</Typography>
      <Alert
        type="warning"
        message={t('login.signedOutText', 'You have been signed out from the vehicle by another user')}
        containerStyle={styles.notice}
      />
      {vehicle && <ForceLogoutVehicleItem vehicle={vehicle} />}
    </>
  );
}

const styles = StyleSheet.create({ notice: { marginVertical: 16, borderRadius: 4 } });
