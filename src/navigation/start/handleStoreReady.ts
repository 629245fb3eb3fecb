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

/** The steps of the start that need the saved state. */
export async function handleStoreReady(): Promise<void> {
  logger.info(LogFeatures.GENERAL, 'App | handleStoreReady | Store ready -> init device/auth0');
  // First of all, since the screens are already open, and their requests must not be refused.
  await tryStep('requests', setUpBffClient);
  const isInstructionsetWanted = isInstructionsetMissing();
  await tryStep('connection', reportConnection);
  await restoreSettings();
  await tryStep('device', describeDevice);
  await tryStep('planning', () => planningDataService.initialize());
  // A driver who has signed in during the steps above has new tokens already.
  if (!isSessionNew()) await tryStep('session', () => store.dispatch(initAuth0()));
  // The driver may have requested the instruction set himself meanwhile.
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
 * The size class of the device: for a tablet by its width in portrait or its height in landscape, for a phone by its
 * longer edge. A phone is always used upright, even if it lies in a holder when the app opens.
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
