import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { rootReducer, stateRestored } from '@/core/store/rootReducer';
import { store } from '@/core/store/store';
import type { RootState } from '@/core/store/storeTypes';

/**
 * The slices that may be reset when a screen cannot be drawn with them, the least missed first. The running workflows
 * and the queue are not among them: no entry of the driver may be lost.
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

type Name = (typeof replaceable)[number];

interface Replacement {
  name: Name;
  former: RootState[Name];
  start: RootState[Name];
  driver?: string;
}

const driverOf = ({ auth }: RootState) => auth.user?.sub;

/** Finds the one slice of the state that a screen cannot be drawn with, by drawing it without each in turn. */
export class StateRescue {
  private next = 0;
  private replaced?: Replacement;

  /** Restores the slice of the last call, and resets the next one. False when all were tried. */
  tryNext(): boolean {
    const payload = this.takeBack();
    const name = replaceable[this.next];
    if (name) {
      this.next += 1;
      const state = store.getState();
      const start = startOf(name, state);
      this.replaced = { name, former: state[name], start, driver: driverOf(state) };
      Object.assign(payload, { [name]: start });
      logger.warn(LogFeatures.UI, 'StateRescue | drawn again without what was stored of: ', name);
    }
    store.dispatch({ type: stateRestored, payload });
    return name !== undefined;
  }

  /** Called when the screen that could not be drawn has gone: restores the slice for the other screens. */
  end(): void {
    if (this.replaced) store.dispatch({ type: stateRestored, payload: this.takeBack() });
  }

  /**
   * The former slice, with the fields that have changed meanwhile. Nothing after a sign-out: it would be the next
   * driver's.
   */
  private takeBack(): Partial<RootState> {
    const { replaced } = this;
    const state = store.getState();
    this.replaced = undefined;
    if (!replaced || replaced.driver !== driverOf(state)) return {};
    const start = new Map<string, unknown>(Object.entries(replaced.start));
    const changed = Object.entries(state[replaced.name]).filter(
      ([field, value]) => start.get(field) !== value,
    );
    return { [replaced.name]: { ...replaced.former, ...Object.fromEntries(changed) } };
  }
}

function startOf(name: Name, { config }: RootState): RootState[Name] {
  const start = rootReducer(undefined, { type: 'start' });
  // The menu stays: without its tab the page would be gone.
  return name === 'config'
    ? { ...start.config, activeVeldorModules: config.activeVeldorModules }
    : start[name];
}
