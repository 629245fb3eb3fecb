import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Alert, type AlertProps } from 'component-kit/layout/Alert';
import { StyleSheet } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { RootState } from '../../../core/store/RootState';
import { alertActions, type DriverAlert } from '../../../servicetimes/state/alertActions';

interface DismissibleDriverAlertProps {
  driverAlert: DriverAlert;
  /** What differs from an alert that can be closed, or silenced until the app is closed. */
  alertProps: AlertProps;
}

export function DismissibleDriverAlert({ driverAlert, alertProps }: DismissibleDriverAlertProps) {
  const t = useTranslate();
  const dispatch = useDispatch();
  const isIgnored = useSelector(({ alerts }: RootState) =>
    alerts.ignoredDriverAlerts.some(
      ({ driverId, alertKey }) => driverId === driverAlert.driverId && alertKey === driverAlert.alertKey,
    ),
  );
  if (isIgnored) return null;
  return (
    <Alert
      type="info"
      containerStyle={styles.alert}
      close
      closeAlert={false}
      action={t('alert.button.dontshow', "Don't show again")}
      onAction={() => dispatch(alertActions.ignoreAlert(driverAlert))}
      {...alertProps}
    />
  );
}

const styles = StyleSheet.create({ alert: { marginTop: 16 } });
