import { isInstructionsetMissing, reloadInstructionset } from '@/activities/requestInstructionset';
import { componentSizesMaxDimension } from '@/core/constants/appConstants';
import { deviceActions } from '@/core/device/state/deviceActions';
import type { DeviceState } from '@/core/device/state/deviceReducer';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { store } from '@/core/store/store';
import { tryStep } from '@/core/utils/failures';
import { planningDataService } from '@/planningstore/planningDataService';
import { deviceInfo } from '@/platform/device/deviceInfo';
import { getOrientation, lockToPortrait, unlockOrientation, windowSize } from '@/platform/screen/orientation';
import { initAuth0 } from '@/signin/auth0Actions';
import { isSessionNew } from '@/signin/tokens/refreshToken';
import { setUpBffClient } from '../setUpBffClient';
import { reportConnection } from './reportConnection';
import { restoreSettings } from './restoreSettings';

const { mediumSize, smallPhone } = componentSizesMaxDimension;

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
  // A driver who has signed in while all this was beginning has new tokens already.
  if (!isSessionNew()) await tryStep('session', () => store.dispatch(initAuth0()));
  // The driver may have asked for the instruction set himself meanwhile.
  if (isInstructionsetWanted && isInstructionsetMissing()) void reloadInstructionset();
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

/**
 * How much room the screens have. A tablet counts by its shorter edge as it is held. A phone is held upright from now
 * on, also when it lay in its holder as the app was opened.
 */
export function sizeOfDevice(
  isTablet: boolean,
  orientation: string,
  { width, height }: { width: number; height: number },
): DeviceState['size'] {
  if (!isTablet) return Math.max(width, height) < smallPhone ? 'small' : 'medium';
  const edge = orientation.includes('LANDSCAPE') ? height : width;
  return edge < mediumSize ? 'medium' : 'large';
}
