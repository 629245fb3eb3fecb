import type { PalletItem } from './setPalletReducer';

export const setPalletActionTypes = {
  clearMessage: 'QP_PALLET_CLEAR',
  updateSpecialPallet: 'QP_UPDATE_SPECIAL_PALLET',
} as const;

export enum PalletKind {
  loaded = 0,
  unloaded = 1,
}

/** The pallets that the driver scanned one by one. */
export const setPalletActions = {
  clearMessage: () => ({ type: setPalletActionTypes.clearMessage }),
  updateSpecialPallet: (palletItem: PalletItem) => ({
    type: setPalletActionTypes.updateSpecialPallet,
    payload: { palletItem },
  }),
};
