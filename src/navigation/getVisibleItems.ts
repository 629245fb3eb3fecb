import type { DeviceState } from '../core/device/state/deviceReducer';
import type { MainMenuItem } from './MainMenuItem';
import { homeIcon, modulesIcon, settingsIcon } from './mainMenu';

/** Entries that fit on the bar, by size of the device. */
const phoneSlots = { small: 6, medium: 6, large: 6 };
const tabletSlots = {
  portrait: { small: 8, medium: 8, large: 10 },
  landscape: { small: 8, medium: 8, large: 10 },
};

/** The entries of the bottom bar: as many of the menu as fit, and the settings behind them. */
export function getVisibleItems(
  deviceType: DeviceState['deviceType'],
  size: DeviceState['size'],
  orientation: string,
  items: readonly MainMenuItem[],
  isHomeVisible = false,
): MainMenuItem[] {
  const slots = slotsOf(deviceType, size, orientation);
  const fitting = items.slice(0, Math.max(slots - 1, 0));
  return isHomeVisible ? [homeIcon, ...fitting, modulesIcon] : [...fitting, settingsIcon];
}

function slotsOf(deviceType: DeviceState['deviceType'], size: DeviceState['size'], orientation: string) {
  if (deviceType === 'phone') return phoneSlots[size] ?? 0;
  if (deviceType !== 'tablet') return 0;
  return tabletSlots[orientation.includes('LANDSCAPE') ? 'landscape' : 'portrait'][size] ?? 0;
}
