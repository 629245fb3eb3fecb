import type { DeviceState } from '../core/device/state/deviceReducer';

/** In layout points: tablets narrower than this, and phones lower than this, are the smaller of their kind. */
const mediumSize = 750;
const smallPhone = 667;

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
