import data from '../data/activities.json';

interface ShiftEntry {
  minute: number;
  name?: string;
  drivesTo?: number;
  km?: number;
  /** Points on the motorway as "latitude,longitude", separated by blanks. */
  via?: string;
}

/** Places, the activities that a driver can choose, and a day's work. */
export const activities: Omit<typeof data, 'shift'> & { shift: ShiftEntry[] } = data;
