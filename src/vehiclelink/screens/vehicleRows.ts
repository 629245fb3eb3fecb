import type { Asset } from '../vehicleLinkTypes';

export interface VehicleSection {
  title?: string;
  vehicles: readonly Asset[];
}

export type VehicleRow =
  | { key: string; heading: string }
  | {
      key: string;
      vehicle: Asset;
      /** The vehicle's place in its section. */
      index: number;
    };

/** The rows of a list with a heading above each section that has vehicles and a title. */
export function vehicleRows(sections: readonly VehicleSection[]): VehicleRow[] {
  return sections.flatMap(({ title, vehicles }, section): VehicleRow[] => {
    const rows = vehicles.map((vehicle, index) => ({ key: `${section}-${vehicle.assetId}`, vehicle, index }));
    return title && rows.length > 0 ? [{ key: `heading-${section}`, heading: title }, ...rows] : rows;
  });
}
