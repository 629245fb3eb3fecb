import {
  FieldType,
  FormFeatureType,
  PlanningContextProxy,
  PlanningLevelType,
  ProductScanData,
  ProductScanForm,
  ProductScanType,
} from 'questionpath';
import { getConfigs } from '@/core/configuration/options/configurationOptions';
import type { AppThunk, RootState } from '@/core/store/storeTypes';
import { getRunningForm } from '@/questionpath/module/runningForms';
import { questionPathActions } from '@/questionpath/questionPathActions';
import type { ScanRecord } from '@/questionpath/state/setScanReducer';

export interface SortedScanRecords {
  toDo: ScanRecord[];
  done: ScanRecord[];
  /** What the driver added and has not removed. */
  added: ScanRecord[];
}

export function sortScanRecords(records: readonly ScanRecord[]): SortedScanRecords {
  const planned = records.filter(({ isPlanned }) => isPlanned);
  return {
    toDo: planned.filter(({ completed }) => !completed),
    done: planned.filter(({ completed }) => completed),
    // One that is not stored yet has no such field.
    added: records.filter(({ isPlanned, shownToUser }) => !isPlanned && shownToUser === 1),
  };
}

/** Whether the driver may add products that nobody has planned. */
export const canAddProducts = ({ config }: RootState): boolean =>
  getConfigs(config.planning.scan.unplannedProduct).unplannedAllowed === true;

/** What it means that the driver checks a product off by hand, or takes it back. */
export function getProductScanType({ isPlanned, completed }: ScanRecord): ProductScanType | undefined {
  if (isPlanned) return completed ? ProductScanType.PlannedNoCheckOff : ProductScanType.PlannedManualCheckOff;
  return completed ? undefined : ProductScanType.ScannedNewRemoved;
}

/** Tells the office how a product came to be done, added or taken back. The last word on a product counts. */
export const recordProductScan =
  (planningId: number, barcode: string, productScanType: ProductScanType | undefined): AppThunk =>
  (dispatch, getState) => {
    const { currentForm } = getState().questionPath.forms;
    if (!(currentForm instanceof ProductScanForm) || productScanType === undefined) return;
    const product = new PlanningContextProxy(planningId, PlanningLevelType.Product);
    const answer = new ProductScanData(currentForm.formId, product, Date.now(), productScanType);
    answer.reason = barcode;
    void dispatch(questionPathActions.setFormFeedback(currentForm, answer));
  };

/** What the office knows of a product so far. */
export const getRecordedScan =
  (planningId: number): AppThunk<ProductScanType | undefined> =>
  (_dispatch, getState) => {
    const { currentForm, feedbacks } = getState().questionPath.forms;
    const record = feedbacks.find(
      ({ featureType, fieldType, groupKey }) =>
        featureType === FormFeatureType.ProductsScan &&
        fieldType === FieldType.RootEntry &&
        groupKey === String(planningId),
    );
    // The customer's signature asks too, with its own form at hand.
    const form =
      currentForm instanceof ProductScanForm ? currentForm : getRunningForm(FormFeatureType.ProductsScan);
    if (!record || !(form instanceof ProductScanForm)) return undefined;
    return form.getProductScanType(Number(record.entryData));
  };

const waysToBeDone: readonly (ProductScanType | undefined)[] = [
  ProductScanType.Planned,
  ProductScanType.PlannedManualScanned,
  ProductScanType.PlannedManualCheckOff,
];

export const isRecordedAsDone =
  (planningId: number): AppThunk<boolean> =>
  (dispatch) =>
    waysToBeDone.includes(dispatch(getRecordedScan(planningId)));
