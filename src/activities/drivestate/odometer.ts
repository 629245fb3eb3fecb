import { trackingConstants } from '@/core/constants/trackingConstants';
import { type Coordinate, getDistance } from '@/core/utils/getDistance';
import { preferencesStore } from '@/platform/storage/preferencesStore';

const key = 'odometer';
const group = trackingConstants.DRIVER_PREFERENCE;

/** The fraction of a metre that is not in the stored number yet. */
let rest = 0;

/** The metres that this phone has been driven, counted from its positions. */
export const odometer = {
  /** A whole number as text, or nothing before the first drive. */
  read: (): Promise<string | undefined> => preferencesStore.getData(key, group),

  async add(from: Coordinate, to: Coordinate): Promise<void> {
    const metres = getDistance(from, to) + rest;
    rest = metres % 1;
    if (metres < 1) return;
    const before = Number.parseInt((await odometer.read()) ?? '', 10) || 0;
    await preferencesStore.setData(key, String(before + Math.trunc(metres)), group);
  },
};
