import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { queryClient } from '@/core/queries/queryClient';
import { failureText } from '@/core/utils/failures';
import { withinTime } from '@/core/utils/promises';

/** Keys of the steps that run before a driver's queue is sent and the session ends. */
export const LogoutSteps = {
  EndDriverRegistration: 'send_end_driver_registration',
  UnlinkVehicle: 'unlink_vehicle',
  StopServices: 'stop_services',
} as const;

type LogoutStep = (typeof LogoutSteps)[keyof typeof LogoutSteps];

/** The values or keys of a map, in the order of their insertion. Without a map the list is empty. */
const MapHelper = {
  getValues: <Value>(map?: ReadonlyMap<unknown, Value>): Value[] => [...(map?.values() ?? [])],
  getKeys: <Key>(map?: ReadonlyMap<Key, unknown>): Key[] => [...(map?.keys() ?? [])],
};

const stepLimit = 10_000;

/** Waits of a sign-out, in milliseconds. */
export const signOutTimes = {
  /** For the requests of the last moment to find their way into the queue. */
  beforeStart: 2000,
  /** How long the backend may take to let go of the vehicle. */
  unlinkLimit: 20_000,
  /** Between two tries to send the queue while another drain is sending it. */
  queueWait: 250,
};

type Step = () => unknown;

const steps = new Map<LogoutStep, Step>();
const logInfo = (text: string) => logger.info(LogFeatures.SIGNOUT, `LogoutInteractor | ${text}`);

/** The steps that run, in their order, before the queue is sent at a sign-out. */
export const LogoutInteractor = {
  /** Replaces an earlier step with the same key, and moves the key to the end. */
  registerLogoutHandler(key: LogoutStep, step: Step): void {
    logInfo(`registerLogoutHandler(key: ${key})`);
    steps.delete(key);
    steps.set(key, step);
    logInfo(`registerLogoutHandler() all tasks with keys: [${MapHelper.getKeys(steps).join(',')}]`);
  },

  unregisterLogoutHandler(key: LogoutStep): void {
    if (steps.delete(key)) logInfo(`unregisterLogoutHandler(key: ${key})`);
  },

  /** Runs the steps. Rejects with the first one that fails, and does not run those behind it. */
  async prepareForLogout(): Promise<void> {
    logInfo('prepareForLogout() - started');
    if (steps.size === 0) logInfo('prepareForLogout() - No tasks to execute.');
    for (const [key, step] of [...steps]) {
      logInfo(`execute task with key: [${key}]`);
      await step();
      logger.debug(LogFeatures.SIGNOUT, 'executed task');
    }
    queryClient.clear();
    logInfo('prepareForLogout() - finished');
  },
};

/**
 * Runs a part of the sign-out that must not keep the driver signed in. When it fails or does not end, that is only
 * logged.
 */
export async function signOutStep(name: string, step: () => unknown): Promise<void> {
  try {
    await withinTime(stepLimit, Promise.resolve(step()));
  } catch (error) {
    logger.error(LogFeatures.SIGNOUT, `Signout | ${name} failed: `, failureText(error));
  }
}
