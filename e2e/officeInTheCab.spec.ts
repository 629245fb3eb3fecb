/*
 * Leads two drivers through their screens, one test for each platform. Each test signs its driver
 * in first and then awaits the stretches one by one, giving each a tour made from the same walk.
 */
import { attachments, contacts, conversation, removals, routeAndDeadSpot } from './inthecab/chatScreens';
import { reading, searching, writing } from './inthecab/messageScreens';
import { plannedDay, tripAtWork } from './inthecab/planningScreens';
import { stops, trips } from './inthecab/scheduleScreens';
import { tourOf } from './inthecab/Tour';
import { tractor } from './support/plannedWork';
import { playVoice } from './support/playVoice';
import { signInWithVehicle } from './support/signInWithVehicle';
import { beginShift, linkVehicle } from './support/startWork';
import { walkAndLook } from './support/walkAndLook';

walkAndLook(
  'a driver of the older platform can see, hit and hear his planning and messages',
  async (walk) => {
    await playVoice(walk.page);
    await linkVehicle(walk.page, tractor.code);
    await beginShift(walk.page);
    // The stretches work on the same walk, so each has to end before the next begins.
    for (const stretch of [plannedDay, tripAtWork, reading, writing, searching]) await stretch(tourOf(walk));
  },
);

walkAndLook('a fleet driver can see, hit and hear his schedule and chat', async (walk) => {
  // First both pages show that their service fails.
  walk.services.switches.answerWith({ path: '/chat/register', status: 500 });
  walk.services.switches.answerWith({ path: '/v3/drivers/drv-2002/legs', status: 500 });
  // Both failures are set before this, so that the app meets them from its first requests on.
  await signInWithVehicle(walk.page);
  for (const stretch of [trips, stops, contacts, attachments, conversation, routeAndDeadSpot, removals])
    await stretch(tourOf(walk));
});
