import { trackingConstants } from '@/core/constants/trackingConstants';
import { type Coordinate, getDistance } from '@/core/utils/getDistance';
import { preferencesStore } from '@/platform/storage/preferencesStore';

const key = 'odometer';
const group = trackingConstants.DRIVER_PREFERENCE;

/** The part of a metre that the last ways have left over. */
let rest = 0;

/** The metres that the phone has travelled with its drivers, as it counts them itself. */
export const odometer = {
  /** The text of a whole number, or nothing before the first way. */
  read: (): Promise<string | undefined> => preferencesStore.getData(key, group),

  async add(from: Coordinate, to: Coordinate): Promise<void> {
    const metres = getDistance(from, to) + rest;
    rest = metres % 1;
    if (metres < 1) return;
    const before = Number.parseInt((await odometer.read()) ?? '', 10) || 0;
    await preferencesStore.setData(key, String(before + Math.trunc(metres)), group);
  },
};
