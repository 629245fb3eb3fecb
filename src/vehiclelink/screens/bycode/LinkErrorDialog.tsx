import { Typography } from 'component-kit/basics/Typography';
import { Dialog } from 'component-kit/dialogs/Dialog';
import { DialogActions } from 'component-kit/dialogs/DialogActions';
import { DialogTitle } from 'component-kit/dialogs/DialogTitle';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { CircularProgress } from 'component-kit/indicators/CircularProgress';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import type { RootState } from '@/core/store/storeTypes';
import { ForceLogoutVehicleItem } from '@/signin/screens/login/ForceLogoutVehicleItem';
import type { LinkedVehicle } from '@/signin/signInTypes';

export interface LinkErrorDialogProps {
  isOffline: boolean;
  vehicle?: LinkedVehicle;
  onClose: () => void;
  onAction: () => void;
}

/** Shown while the link waits for the network, or when the backend has refused it. */
export function LinkErrorDialog({ isOffline, vehicle, onClose, onAction }: LinkErrorDialogProps) {
  const t = useTranslate();
  const hasError = useSelector(({ auth }: RootState) => !!auth.error.message);
  if (!isOffline && !hasError) return null;

  const [title, text, action] = isOffline
    ? [
        t('vehicleLinkPage.connectionLostTitle', 'Connection lost'),
        t('vehicleLinkPage.connection_error', 'Please wait while we establish connection to the server'),
        t('vehicleLinkPage.cancelButton', 'Cancel'),
      ]
    : [
        t('vehicleLinkPage.vehicle_not_found', 'Vehicle not found'),
        t(
          'vehicleLinkPage.vehicle_removed_error',
          'Sorry this vehicle is not found. It will be removed from the list',
        ),
        t('vehicleLinkPage.gotItAction', 'Got it'),
      ];
  return (
    <Dialog onRequestClose={onClose} containerStyle={styles.dialog}>
      <DialogTitle title={title} rightIcon={<Icon>error-outline</Icon>} onClose={onClose} />
      <View style={styles.content}>
        {isOffline && <CircularProgress />}
        {!isOffline && vehicle && <ForceLogoutVehicleItem vehicle={vehicle} />}
        <Typography style={isOffline && styles.centred}>{text}</Typography>
      </View>
      <DialogActions action={action} onAction={onAction} />
    </Dialog>
  );
}

const styles = StyleSheet.create({
  dialog: { maxWidth: 480 },
  content: { gap: 16, padding: 16 },
  centred: { textAlign: 'center' },
});
