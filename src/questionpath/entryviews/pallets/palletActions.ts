import { NormalPalletFormDataItem, type PalletInfo, SpecialPalletFormDataItem } from 'questionpath';
import type { AppThunk } from '@/core/store/storeTypes';
import { questionPathActions } from '@/questionpath/questionPathActions';
import { PalletKind, setPalletActions } from '@/questionpath/state/setPalletActions';
import { getCountedPallets, getPalletsTotal, getSpecialGroupKey, type PalletAmounts } from './palletRecords';

/** The actions of a driver who counts the pallets of a place, a job or a product. */
export const palletActions = {
  countPallets:
    ({ parent: form, index }: PalletInfo, { loaded, unloaded }: PalletAmounts): AppThunk =>
    (dispatch, getState) => {
      const { planningContext } = getState().questionPath.forms;
      const answer = new NormalPalletFormDataItem(form.formId, planningContext, Date.now(), index);
      answer.amountLoaded = loaded;
      answer.amountUnloaded = unloaded;
      void dispatch(questionPathActions.setFormFeedback(form, answer));
    },

  countSpecialPallet:
    ({ parent: form, index }: PalletInfo, barcode: string, { loaded, unloaded }: PalletAmounts): AppThunk =>
    (dispatch, getState) => {
      const { planningContext } = getState().questionPath.forms;
      const answer = new SpecialPalletFormDataItem(form.formId, planningContext, Date.now(), index);
      const pallet = answer.addSpecialPallet(barcode);
      pallet.amountLoaded = loaded;
      pallet.amountUnloaded = unloaded;
      void dispatch(questionPathActions.setFormFeedback(form, answer));
    },

  /** Adds the pallet with the barcode. True when it is a new one; the message tells the driver in any case. */
  scanSpecialPallet:
    (palletInfo: PalletInfo, read: string): AppThunk<boolean> =>
    (dispatch, getState) => {
      const barcode = read.trim();
      if (!barcode) return false;
      const { barcodeScanner, questionPath, setPallet } = getState();
      const { parent: form, textId: parentId = 0, index: parentIndex } = palletInfo;
      const hand = (kind: PalletKind) =>
        dispatch(setPalletActions.updateSpecialPallet({ parentId, parentIndex, kind, load: 1, barcode }));
      const kind = barcodeScanner.amountSelectedIndex === 0 ? PalletKind.loaded : PalletKind.unloaded;

      const isListed = setPallet.pallets.some(
        ({ id, amount }) => id === parentId && amount.some((pallet) => pallet.barcode === barcode),
      );
      const groupKey = getSpecialGroupKey(form.formId, palletInfo, barcode);
      const records = getCountedPallets(questionPath.forms, form.formId).filter(
        (record) => record.groupKey === groupKey,
      );
      // The list of scanned pallets is not saved, but the counted amounts are: after a restart the pallet is known from
      // its record.
      if (!isListed && records.length > 0) {
        hand(getPalletsTotal(records).loaded > 0 ? PalletKind.loaded : PalletKind.unloaded);
      }
      const isNew = !isListed && records.length === 0;
      if (isNew) {
        const amounts = kind === PalletKind.loaded ? { loaded: 1, unloaded: 0 } : { loaded: 0, unloaded: 1 };
        dispatch(palletActions.countSpecialPallet(palletInfo, barcode, amounts));
      }
      hand(kind);
      return isNew;
    },
};
