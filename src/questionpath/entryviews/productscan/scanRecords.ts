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
  /** Products that the driver has added and not removed. */
  added: ScanRecord[];
}

export function sortScanRecords(records: readonly ScanRecord[]): SortedScanRecords {
  const planned = records.filter(({ isPlanned }) => isPlanned);
  return {
    toDo: planned.filter(({ completed }) => !completed),
    done: planned.filter(({ completed }) => completed),
    // A product has no `shownToUser` until it is stored.
    added: records.filter(({ isPlanned, shownToUser }) => !isPlanned && shownToUser === 1),
  };
}

/** Whether the driver may add products that are not planned. */
export const canAddProducts = ({ config }: RootState): boolean =>
  getConfigs(config.planning.scan.unplannedProduct).unplannedAllowed === true;

/** The type of scan that is reported when the driver checks the product off by hand, or takes it back. */
export function getProductScanType({ isPlanned, completed }: ScanRecord): ProductScanType | undefined {
  if (isPlanned) return completed ? ProductScanType.PlannedNoCheckOff : ProductScanType.PlannedManualCheckOff;
  return completed ? undefined : ProductScanType.ScannedNewRemoved;
}

/** Tells the office how a product was checked off, added or taken back, in place of the last report about it. */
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

/** The type of scan that was last reported of the product. */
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
    // The page of the customer's signature asks too; its current form is another.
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
