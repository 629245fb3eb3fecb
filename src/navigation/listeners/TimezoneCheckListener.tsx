import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { AppStateListener } from 'component-kit/layout/AppStateListener';
import { setClockFormatReader } from 'component-kit/utils/clockFormat';
import { dateHelper } from 'component-kit/utils/dateHelper';
import { useEffect } from 'react';
import { configActions } from '@/core/configuration/state/configActions';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { driverPlatform } from '@/core/store/driverPlatform';
import { useTimeZone } from '@/core/store/selectors';
import { store } from '@/core/store/store';
import { tryStep } from '@/core/utils/failures';
import { planningActionThunks } from '@/planning/state/planningActionThunks';
import { uses24HourClock } from '@/platform/device/clockFormat';
import { hasNewTimeZone } from '@/platform/device/timeZone';

setClockFormatReader(uses24HourClock);

const minute = 60_000;

/**
 * Has all times drawn again when the time zone changes, and when the device changes between 12 and 24 hours. Shows
 * nothing.
 */
export function TimezoneCheckListener() {
  const t = useTranslate();
  const timezone = useTimeZone();

  useEffect(() => {
    if (driverPlatform(store.getState()) !== 'older') return;
    void tryStep('planning synchronisation', () => store.dispatch(planningActionThunks.syncPlanningData()));
  }, []);

  // biome-ignore lint/correctness/useExhaustiveDependencies: times are written by both of these
  useEffect(() => {
    void tryStep('24 hour check', check24HourFormat);
  }, [t, timezone]);

  useEffect(() => {
    // Also checked while the app is open: a tablet in the cab can stay on for days.
    const timer = setInterval(() => hasNewTimeZone() && drawAnew(), minute);
    return () => clearInterval(timer);
  }, []);

  const onAppStateChanged = (appState: string) => {
    logger.info(LogFeatures.GENERAL, 'AppStateListener | AppState changed to: ', appState);
    if (appState !== 'active') return;
    logger.info(LogFeatures.GENERAL, 'AppStateListener | Do 24 hour check.');
    if (hasNewTimeZone()) drawAnew();
    void tryStep('24 hour check', check24HourFormat);
  };
  return <AppStateListener onAppStateChanged={onAppStateChanged} />;
}

async function check24HourFormat(): Promise<void> {
  if (await dateHelper.check24HourFormat()) drawAnew();
}

/**
 * Has all screens drawn again, which they are when the time zone in the state changes. Without a time zone the value
 * changes between an empty text and nothing, which mean the same.
 */
function drawAnew(): void {
  const { timezone } = store.getState().config.user;
  store.dispatch(configActions.setTimezone(timezone === '' ? undefined : (timezone ?? '')));
}
