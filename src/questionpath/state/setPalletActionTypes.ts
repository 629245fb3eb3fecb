/**
 * Type strings by which a reducer recognises the special pallet actions.
 */
export const setPalletActionTypes = {
  clearMessage: 'QP_PALLET_CLEAR',
  updateSpecialPallet: 'QP_UPDATE_SPECIAL_PALLET',
} as const;
