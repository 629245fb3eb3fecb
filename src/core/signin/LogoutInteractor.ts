import { LogFeatures } from '../logging/LogFeatures';
import { logger } from '../logging/logger';
import { queryClient } from '../queries/queryClient';
import type { LogoutStep } from './LogoutSteps';
import { MapHelper } from './MapHelper';

type Step = () => unknown;

const steps = new Map<LogoutStep, Step>();
const logInfo = (text: string) => logger.info(LogFeatures.SIGNOUT, `LogoutInteractor | ${text}`);

/** The steps that run, in their order, before the queue is sent at a sign-out. */
export const LogoutInteractor = {
  /** A key that is there already moves to the end. */
  registerLogoutHandler(key: LogoutStep, step: Step): void {
    logInfo(`registerLogoutHandler(key: ${key})`);
    steps.delete(key);
    steps.set(key, step);
    logInfo(`registerLogoutHandler() all tasks with keys: [${MapHelper.getKeys(steps).join(',')}]`);
  },

  unregisterLogoutHandler(key: LogoutStep): void {
    if (steps.delete(key)) logInfo(`unregisterLogoutHandler(key: ${key})`);
  },

  /** Rejects with the first step that fails; those behind it have not run then. */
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
