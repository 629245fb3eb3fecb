import type { ScanProductFound } from '@/core/configuration/options/configurationOptions';
import type { AppThunk } from '@/core/store/storeTypes';
import { updateProductStatus } from '@/planningstore/database/queryPlanning';
import { planningDataService } from '@/planningstore/planningDataService';
import type { ScanRecord, SearchPallet, UnplannedItem } from '../state/setScanReducer';
import { setScanActionTypes as types } from '../state/setScanReducer';

const shown = 1;
const hidden = 0;

/** Changes the list of scanned products. The scan itself is `addScanData` of the question-path actions. */
export const setScanActions = {
  undoRemovedBarcode:
    (barcode: string, planningId: number): AppThunk<Promise<void>> =>
    async (dispatch) => {
      await updateProductStatus(planningDataService.dbHelper, shown, planningId);
      dispatch({ type: types.undoneBarcode, payload: { barcode, planningId } });
    },

  removeBarcode:
    ({
      barcode,
      type,
      planningId,
    }: {
      barcode: string;
      type: 'completed' | 'unplanned';
      planningId: number;
    }): AppThunk<Promise<void>> =>
    async (dispatch) => {
      await updateProductStatus(planningDataService.dbHelper, hidden, planningId);
      dispatch({ type: types.removeBarcode, payload: { barcode, type, planningId } });
    },

  doToDoneBarcode: (barcode: string, planningId?: number) => ({
    type: types.toDoToDone,
    payload: { barcode, planningId },
  }),
  clearMessage: () => ({ type: types.clearMessage }),
  loadAllProducts: (loadAllProducts: readonly ScanRecord[]) => ({
    type: types.loadAllProducts,
    payload: { loadAllProducts },
  }),
  updateMessage: (itemFound: keyof typeof ScanProductFound, barcode: string) => ({
    type: types.updateMessage,
    payload: { itemFound, barcode },
  }),
  addUnplannedItem: (item: UnplannedItem) => ({ type: types.addUnplannedId, payload: item }),
  resetErrorMessage: () => ({ type: types.resetErrorMessage }),
  setAlertVisible: (showAlertVisible: boolean) => ({
    type: types.setAlertVisible,
    payload: { showAlertVisible },
  }),
  /** Without a value the search has found nothing. */
  setSearchPallet: (found?: SearchPallet) => ({ type: types.updateSearchPallet, payload: found }),
};
