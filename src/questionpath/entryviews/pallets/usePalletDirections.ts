import { useSelector } from 'react-redux';
import type { RootState } from '../../../core/store/RootState';

/** Whether pallets are counted that come on the vehicle, that go off it, or both. */
export function usePalletDirections(): { canLoad: boolean; canUnload: boolean } {
  const amount = useSelector(({ config }: RootState) => config.planning.pallet.amount);
  return { canLoad: amount !== 'Unload', canUnload: amount !== 'Load' };
}
