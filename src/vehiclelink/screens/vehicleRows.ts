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
      /** The position of the vehicle in its section. */
      index: number;
    };

/** The rows of the list. A section with a title and vehicles begins with a heading. */
export function vehicleRows(sections: readonly VehicleSection[]): VehicleRow[] {
  return sections.flatMap(({ title, vehicles }, section): VehicleRow[] => {
    const rows = vehicles.map((vehicle, index) => ({ key: `${section}-${vehicle.assetId}`, vehicle, index }));
    return title && rows.length > 0 ? [{ key: `heading-${section}`, heading: title }, ...rows] : rows;
  });
}
