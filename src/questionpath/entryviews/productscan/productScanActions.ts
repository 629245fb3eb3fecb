import { ProductScanType } from 'questionpath';
import { getConfigs } from '@/core/configuration/options/configurationOptions';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import type { AppThunk, RootState } from '@/core/store/storeTypes';
import { updateProductStatus } from '@/planningstore/database/queryPlanning';
import { planningDataService } from '@/planningstore/planningDataService';
import { setScanActions } from '@/questionpath/actions/setScanActions';
import { questionPathActions } from '@/questionpath/questionPathActions';
import { barcodeScannerActions } from '@/questionpath/state/barcodeScannerActions';
import { findScanned, type ScanRecord } from '@/questionpath/state/setScanReducer';
import type { ManualScanMode, ScanMode } from '@/questionpath/workflowTypes';
import { getPlaceId } from '../planning/plannedWork';
import { getModifiedObjects } from './getModifiedObjects';
import {
  canAddProducts,
  getProductScanType,
  getRecordedScan,
  isRecordedAsDone,
  recordProductScan,
} from './scanRecords';

/** A product that the driver has taken back, with all that an undo needs. */
export interface TakenBack {
  barcode: string;
  planningId: number;
  type: 'completed' | 'unplanned';
  scanType: ProductScanType;
}

const shown = 1;

/** The actions of a driver who scans the products of a place, a job or a product. */
export const productScanActions = {
  load: (): AppThunk<Promise<void>> => async (dispatch, getState) => {
    const { planningContext } = getState().questionPath.forms;
    const place = { PlanningId: getPlaceId(getState()) };
    await dispatch(questionPathActions.loadProducts(planningContext, place));
    const { questionPath, setScan } = getState();
    const records = getModifiedObjects(questionPath.productsByLevel, setScan.barcodes, (planningId) =>
      dispatch(isRecordedAsDone(planningId)),
    );
    dispatch(setScanActions.loadAllProducts(records));
  },

  /** Loads the products again while the list is on screen. The list stays when that fails. */
  reload: (): AppThunk<Promise<void>> => async (dispatch) => {
    try {
      await dispatch(productScanActions.load());
    } catch (error) {
      logger.error(LogFeatures.QUESTIONPATH, 'SetScanEntry | the products are not loaded again: ', error);
    }
  },

  /** Takes a barcode from the camera or the scanner. `mode` is set when the driver has agreed to add the product. */
  scan:
    (read: string, mode?: ScanMode): AppThunk<Promise<void>> =>
    async (dispatch, getState) => {
      const { barcode, record } = find(read, getState());
      const { unplannedProduct } = getState().config.planning.scan;
      const isAgreed = mode === 'confirm' || unplannedProduct !== 'AllowedAfterConfirmation';
      if (!record && barcode && isAgreed && canAddProducts(getState())) return dispatch(add(barcode));
      dispatch(questionPathActions.addScanData(barcode, getConfigs(unplannedProduct)));
      dispatch(recordDone(record));
    },

  scanTyped:
    (typed: string, mode?: ManualScanMode): AppThunk<Promise<void>> =>
    async (dispatch, getState) => {
      if (!mode) return;
      const { barcode, record } = find(typed, getState());
      const configs = getConfigs(getState().config.planning.scan.unplannedProduct);
      if (record?.isPlanned) {
        dispatch(questionPathActions.addScanData(barcode, configs, 'manualScan'));
        dispatch(recordDone(record));
      } else if (record || !canAddProducts(getState())) {
        dispatch(setScanActions.updateMessage(record ? 'UnPlannedItem' : 'NotFound', ''));
      } else if (configs.confirmRequired || !barcode) {
        dispatch(questionPathActions.addScanData(barcode, configs));
        if (barcode) dispatch(barcodeScannerActions.setManualEntryVisible(false));
      } else {
        dispatch(barcodeScannerActions.setManualEntryVisible(false));
        await dispatch(add(barcode));
      }
    },

  /** Checks a product off by hand, or takes one back. Gives what an undo needs after a product was taken back. */
  toggle:
    (record: ScanRecord): AppThunk<TakenBack | undefined> =>
    (dispatch) => {
      const { barcode, isPlanned, completed, planningId } = record;
      // The planning has not stored the product yet.
      if (planningId === undefined) return undefined;
      const before = dispatch(getRecordedScan(planningId));
      dispatch(recordProductScan(planningId, barcode, getProductScanType(record)));
      if (isPlanned && !completed) {
        dispatch(setScanActions.doToDoneBarcode(barcode, planningId));
        return undefined;
      }
      const type = isPlanned ? 'completed' : 'unplanned';
      void dispatch(setScanActions.removeBarcode({ barcode, type, planningId }));
      const scanType = before ?? (isPlanned ? ProductScanType.PlannedManualCheckOff : ProductScanType.New);
      return { barcode, planningId, type, scanType };
    },

  bringBack:
    ({ barcode, planningId, scanType }: TakenBack): AppThunk<Promise<void>> =>
    async (dispatch) => {
      dispatch(recordProductScan(planningId, barcode, scanType));
      await dispatch(setScanActions.undoRemovedBarcode(barcode, planningId));
    },
};

/** Some scanners end a barcode with a blank or a line end. */
function find(read: string, { setScan }: RootState): { barcode: string; record?: ScanRecord } {
  const findExactly = (barcode: string) => ({
    barcode,
    record: findScanned(setScan.barcodes, barcode),
  });
  const exact = findExactly(read);
  return exact.record ? exact : findExactly(read.trim());
}

/** Records a planned product as done. `record` is the product as it was before the scan. */
const recordDone =
  (record: ScanRecord | undefined): AppThunk =>
  (dispatch) => {
    if (!record?.isPlanned || record.completed || record.planningId === undefined) return;
    dispatch(recordProductScan(record.planningId, record.barcode, ProductScanType.Planned));
  };

/** Adds a product that is not planned. A product that the driver has removed before comes back. */
const add =
  (barcode: string): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const added = { confirmRequired: false, unplannedAllowed: true };
    dispatch(questionPathActions.addScanData(barcode, added));
    const { productsByLevel } = getState().questionPath;
    const hidden = productsByLevel.find(({ displayText }) => displayText === barcode);
    if (hidden) {
      dispatch(recordProductScan(hidden.planningId, barcode, ProductScanType.New));
      await updateProductStatus(planningDataService.dbHelper, shown, hidden.planningId);
    } else {
      try {
        await dispatch(questionPathActions.createUnplannedItem(barcode));
      } catch (error) {
        // The request waits in the queue.
        logger.warn(LogFeatures.QUESTIONPATH, 'SetScanEntry | the new product is not sent yet: ', error);
      }
    }
    await dispatch(productScanActions.reload());
  };
