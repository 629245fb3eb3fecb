import { vi } from 'vitest';
import { trackingConstants } from '@/core/constants/trackingConstants';
import { settingActions } from '@/core/device/state/settingActions';
import { store } from '@/core/store/store';
import { setSlices } from '@/core/store/testing/setSlices';
import { WhatHappensPopupController } from '../reminders/WhatHappensPopupController';
import { activityActionThunks } from '../state/activityActionThunks';

/** A driver has just linked his vehicle, and nothing is known of an earlier day. */
export async function beginTracking(): Promise<void> {
  store.dispatch(settingActions.setClearStorage());
  const db = (await store.dispatch(activityActionThunks.initActivityDb()))!;
  for (const table of ['activities', 'locations', 'driveState'])
    await db.executeQuery(`DELETE FROM ${table}`);
  vi.spyOn(WhatHappensPopupController, 'start').mockResolvedValue();
  setSlices(store, {
    auth: {
      loggedInState: 'log_in_success',
      vehicleLinkState: 'linked',
      vehicle: { id: '12', code: 'T12' },
      user: { sub: 'driver|1' },
    },
  });
  trackingConstants.trackConfig.interval = 50_000;
}
