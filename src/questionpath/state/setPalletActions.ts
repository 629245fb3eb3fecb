import type { PalletItem } from './setPalletReducer';

export const setPalletActionTypes = {
  clearMessage: 'QP_PALLET_CLEAR',
  updateSpecialPallet: 'QP_UPDATE_SPECIAL_PALLET',
} as const;

export enum PalletKind {
  loaded = 0,
  unloaded = 1,
}

/** Actions for the pallets that the driver scans one by one. */
export const setPalletActions = {
  clearMessage: () => ({ type: setPalletActionTypes.clearMessage }),
  updateSpecialPallet: (palletItem: PalletItem) => ({
    type: setPalletActionTypes.updateSpecialPallet,
    payload: { palletItem },
  }),
};
