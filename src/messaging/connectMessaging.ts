import { provideFeatureDuties } from '../core/featureDuties';
import { store } from '../core/store/store';
import { messagingActions } from './state/messagingActions';

/** Makes text messaging known to what it builds on. The app calls it once at its start. */
export function connectMessaging(): void {
  provideFeatureDuties({
    updateNotificationLoader: (info) => {
      store.dispatch(messagingActions.updateNotificationLoader(info));
    },
  });
}
