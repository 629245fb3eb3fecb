import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { rootReducer, stateRestored } from '@/core/store/rootReducer';
import { store } from '@/core/store/store';
import type { RootState } from '@/core/store/storeTypes';

/**
 * What may be put back to its start when a screen cannot be drawn with it, the least missed first. The running
 * workflows and the queue are not among them: nothing that the driver has entered may go.
 */
const replaceable = [
  'ecoReporting',
  'serviceTimesData',
  'alerts',
  'company',
  'pubnub',
  'driveStateEvents',
  'conversations',
  'activities',
  'messagingReducer',
  'planning',
  'device',
  'setting',
  'config',
  'profile',
  'driveState',
  'activityReducer',
  'schedule',
  'linkVehicleReducer',
  'automaticAuthenticationReducer',
] as const satisfies readonly (keyof RootState)[];

/** Finds the one slice of the state that a screen cannot be drawn with, by drawing it without each in turn. */
export class StateRescue {
  private next = 0;
  private replaced?: Partial<RootState>;

  /** Puts the slice of the last call back as it was, and the next one to its start. False when all were tried. */
  tryNext(): boolean {
    const name = replaceable[this.next];
    const payload = { ...this.replaced };
    this.replaced = undefined;
    if (name) {
      this.next += 1;
      this.replaced = { [name]: store.getState()[name] };
      Object.assign(payload, { [name]: rootReducer(undefined, { type: 'start' })[name] });
      logger.warn(LogFeatures.UI, 'StateRescue | drawn again without what was stored of: ', name);
    }
    store.dispatch({ type: stateRestored, payload });
    return name !== undefined;
  }
}
