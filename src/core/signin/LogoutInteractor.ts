import { notBuilt } from '../notBuilt';
import type { LogoutStep } from './LogoutSteps';

/** The steps that run, in their order, before the queue is sent at a sign-out. */
export const LogoutInteractor: {
  /** A key that is there already moves to the end. */
  registerLogoutHandler(key: LogoutStep, step: () => unknown): void;
  unregisterLogoutHandler(key: LogoutStep): void;
  prepareForLogout(): Promise<void>;
} = {
  registerLogoutHandler: () => notBuilt('LogoutInteractor'),
  unregisterLogoutHandler: () => notBuilt('LogoutInteractor'),
  prepareForLogout: () => notBuilt('LogoutInteractor'),
};
