import { setPalletActionTypes as types } from '../state/setPalletActionTypes';
import type { PalletItem } from '../state/setPalletReducer';

/** The pallets that the driver scanned one by one. */
export const setPalletActions = {
  clearMessage: () => ({ type: types.clearMessage }),
  updateSpecialPallet: (palletItem: PalletItem) => ({
    type: types.updateSpecialPallet,
    payload: { palletItem },
  }),
};
