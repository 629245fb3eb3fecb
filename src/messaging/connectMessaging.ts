import { provideFeatureDuties } from '../core/featureDuties';
import { store } from '../core/store/store';
import { setNeighbours } from '../questionpath/neighbours';
import { sendTextMessage } from './data/sendTextMessage';
import { messagingActions } from './state/messagingActions';

/** Makes text messaging known to what it builds on. The app calls it once at its start. */
export function connectMessaging(): void {
  setNeighbours({ sendTextMessage });
  provideFeatureDuties({
    updateNotificationLoader: (info) => {
      store.dispatch(messagingActions.updateNotificationLoader(info));
    },
  });
}
