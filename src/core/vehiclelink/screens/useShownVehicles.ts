import { useSelector } from 'react-redux';
import { useTexts } from '../../startup/useTexts';
import type { RootState } from '../../store/RootState';
import type { Asset } from '../vehicleLinkTypes';
import type { VehicleSection } from './vehicleRows';

/** The vehicles that the driver can choose from: those of a search, else the recent ones above all others. */
export function useShownVehicles(found?: readonly Asset[]): VehicleSection[] {
  const t = useTexts();
  const { vehicleList = [], currentRecentVehicleList } = useSelector(
    ({ company }: RootState) => company.selectedCompany,
  );
  const selected = useSelector(({ linkVehicleReducer }: RootState) => linkVehicleReducer.selectedVehicle);
  const isOther = ({ assetId }: Asset) => !selected || assetId !== selected.assetId;
  const isFree = (vehicle: Asset) => isOther(vehicle) && !vehicle.tachoLinked;

  if (found) return [{ vehicles: found.filter(isFree) }];
  // The backend names them in the order of choice.
  const recent = currentRecentVehicleList.filter(isFree).reverse();
  if (recent.length === 0) return [{ vehicles: vehicleList.filter(isFree) }];
  const recentIds = new Set(recent.map(({ assetId }) => assetId));
  return [
    { title: t('selectVehicle.recent', 'Recently used'), vehicles: recent },
    {
      title: t('selectVehicle.all', 'All vehicle'),
      vehicles: vehicleList.filter((vehicle) => isFree(vehicle) && !recentIds.has(vehicle.assetId)),
    },
  ];
}
