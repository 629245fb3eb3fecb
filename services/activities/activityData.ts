import data from '../data/activities.json';

interface ShiftEntry {
  minute: number;
  name?: string;
  drivesTo?: number;
  km?: number;
  /** Points of the motorway: "latitude,longitude", with blanks between them. */
  via?: string;
}

/** Places, a day's work among them, and the activities that a driver can choose. */
export const activities: Omit<typeof data, 'shift'> & { shift: ShiftEntry[] } = data;
