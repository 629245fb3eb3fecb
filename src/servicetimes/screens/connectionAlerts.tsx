import { Alert } from 'component-kit/layout/Alert';
import { useEffect, useReducer } from 'react';
import { StyleSheet } from 'react-native';
import { useSelector } from 'react-redux';
import { bffConnectionStates } from '@/core/bff/bffConnectionStates';
import { usePageFocus } from '@/core/pages/usePageFocus';
import { useTexts } from '@/core/startup/useTexts';
import type { RootState } from '@/core/store/storeTypes';
import { timeSince } from '@/core/utils/dateTimeUtils';

const hasNoNetwork = ({ bffReducer }: RootState) =>
  bffReducer.connectionState === bffConnectionStates.noNetworkConnection;

/** Says that the driving times are old, because the phone or the vehicle's unit is out of reach. */
export function OutdatedTimesBanner() {
  const isOffline = useSelector(hasNoNetwork);
  const isUnitSilent = useSelector(
    ({ device, setting }: RootState) => !setting.skipVehicle && !device.comUnitConnectionState,
  );
  return isOffline || isUnitSilent ? <AgeAlert isOffline={isOffline} interval={3000} turnsRed /> : null;
}

export function EcoOfflineBanner() {
  return useSelector(hasNoNetwork) ? <OfflineAlert /> : null;
}

function OfflineAlert() {
  return <AgeAlert isOffline interval={1000} />;
}

interface AgeAlertProps {
  isOffline: boolean;
  /** Milliseconds after which the age is told anew. */
  interval: number;
  /** When the figures are too old to drive by. */
  turnsRed?: boolean;
}

function AgeAlert({ isOffline, interval, turnsRed = false }: AgeAlertProps) {
  const t = useTexts();
  const isFocused = usePageFocus();
  const lostAt = useSelector(({ bffReducer }: RootState) => bffReducer.lastConnectionTime);
  const [, tick] = useReducer((count: number) => count + 1, 0);
  useEffect(() => {
    if (!lostAt || !isFocused) return;
    const timer = setInterval(tick, interval);
    return () => clearInterval(timer);
  }, [lostAt, isFocused, interval]);
  if (!isFocused) return null;

  const { value: timeAgo, alert } = timeSince(lostAt, t);
  const message = isOffline
    ? t('activity2point0.info.internetConnectionLost', 'You are offline, Last updated {{timeAgo}} ago.', {
        timeAgo,
      })
    : t(
        'activity2point0.info.dataConnectionLost',
        'The data shown is outdated. We are trying to sync with server.Last update {{timeAgo}} ago.',
        { timeAgo },
      );
  return (
    <Alert
      testID="connectionAlertMessage"
      type={turnsRed && alert ? 'error' : 'warning'}
      message={message}
      containerStyle={styles.banner}
    />
  );
}

const styles = StyleSheet.create({ banner: { margin: 16, marginBottom: 0 } });
