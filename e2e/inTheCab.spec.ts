/*
 * Strings the stretches of the tour together into three walks, one for the fleet driver and two
 * for the older platform. The stretches of a walk run one after another on the same page, so each
 * begins where the one before it ended and their order cannot be changed freely.
 */
import { missingPermission, reminders, takenVehicle } from './inthecab/drivingScreens';
import { deadSpotAndSignOut, eco, history, serviceTimes, settings, wayIn } from './inthecab/fleetScreens';
import {
  activities,
  atTheCustomer,
  endOfShift,
  logbook,
  olderSettings,
  startOfShift,
} from './inthecab/olderScreens';
import { tourOf } from './inthecab/Tour';
import { takeTheWheel } from './support/vehicle';
import { walkAndLook } from './support/walkAndLook';

walkAndLook('a fleet driver can see, hit and hear every screen', async (walk) => {
  for (const stretch of [wayIn, history, serviceTimes, eco, settings, deadSpotAndSignOut])
    await stretch(tourOf(walk));
});

walkAndLook('a driver of the older platform can see, hit and hear every screen', async (walk) => {
  for (const stretch of [startOfShift, activities, logbook, olderSettings, atTheCustomer, endOfShift])
    await stretch(tourOf(walk));
});

walkAndLook('a driver of the older platform can see, hit and hear what interrupts his work', async (walk) => {
  // Runs once and before the first stretch, as the three of them share the page.
  await takeTheWheel(walk.page);
  for (const stretch of [missingPermission, reminders, takenVehicle]) await stretch(tourOf(walk));
});
