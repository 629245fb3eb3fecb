import { isInstructionsetMissing, requestInstructionset } from '../activities/requestInstructionset';
import { deviceActions } from '../core/device/state/deviceActions';
import { LogFeatures } from '../core/logging/LogFeatures';
import { logger } from '../core/logging/logger';
import { initAuth0 } from '../core/signin/auth0Actions';
import { isSessionNew } from '../core/signin/refreshToken';
import { store } from '../core/store/store';
import { planningDataService } from '../planning/data/planningDataService';
import { deviceInfo } from '../platform/deviceInfo';
import { getOrientation, lockToPortrait, unlockOrientation, windowSize } from '../platform/orientation';
import { reportConnection } from './reportConnection';
import { restoreSettings } from './restoreSettings';
import { setUpBffClient } from './setUpBffClient';
import { sizeOfDevice } from './sizeOfDevice';
import { tryStep } from './tryStep';

/** What can begin only when the saved state is back. */
export async function handleStoreReady(): Promise<void> {
  logger.info(LogFeatures.GENERAL, 'App | handleStoreReady | Store ready -> init device/auth0');
  // First of all and at once: the screens are open already, and what they send must not be refused.
  await tryStep('requests', setUpBffClient);
  const isInstructionsetWanted = isInstructionsetMissing();
  await tryStep('connection', reportConnection);
  await restoreSettings();
  await tryStep('device', describeDevice);
  await tryStep('planning', () => planningDataService.initialize());
  // Who has signed in while all this was beginning has new tokens already.
  if (!isSessionNew()) await tryStep('session', () => store.dispatch(initAuth0()));
  if (isInstructionsetWanted) void requestInstructionset();
}

async function describeDevice(): Promise<void> {
  const { isTablet } = deviceInfo;
  const { width, height } = windowSize();
  store.dispatch(deviceActions.setDimensions(width, height));
  const orientation = await getOrientation().catch(() => (width > height ? 'LANDSCAPE' : 'PORTRAIT'));
  store.dispatch(deviceActions.setDeviceSize(sizeOfDevice(isTablet, orientation, { width, height })));
  store.dispatch(deviceActions.setDeviceOrientation(orientation));
  await tryStep('orientation lock', isTablet ? unlockOrientation : lockToPortrait);
}
