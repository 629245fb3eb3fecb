/*
 * Stores an answer about one product as feedback of the current product scan form, and looks that
 * answer up again. Both thunks work on the `forms` part of the question path state and do nothing
 * useful unless the current form is a `ProductScanForm`. The planning id links them: it makes the
 * context of the answer and is the group key of the lookup.
 */
import { PlanningContextProxy, PlanningLevelType } from 'questionpath';
import type { AppThunk } from '../../../core/store/AppStore';
import { FieldType } from '../../forms/FieldType';
import { FormFeatureType } from '../../forms/FormFeatureType';
import { ProductScanData } from '../../forms/formdata/ProductScanData';
import { ProductScanForm } from '../../forms/ProductScanForm';
import type { ProductScanType } from '../../forms/ProductScanType';
import { questionPathActions } from '../../questionPathActions';

/** Tells the office how a product came to be done, added or taken back. The last word on a product counts. */
export const recordProductScan =
  (planningId: number, barcode: string, productScanType: ProductScanType | undefined): AppThunk =>
  (dispatch, getState) => {
    const { currentForm } = getState().questionPath.forms;
    // An undefined type means that there is nothing to report, so callers may pass it without a
    // check.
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
    // Group keys are text, so planning id 12 is looked up as "12".
    const record = feedbacks.find(
      ({ featureType, fieldType, groupKey }) =>
        featureType === FormFeatureType.ProductsScan &&
        fieldType === FieldType.RootEntry &&
        groupKey === String(planningId),
    );
    if (!record || !(currentForm instanceof ProductScanForm)) return undefined;
    // The stored entry is turned into a number before the form translates it to a scan type.
    return currentForm.getProductScanType(Number(record.entryData));
  };
