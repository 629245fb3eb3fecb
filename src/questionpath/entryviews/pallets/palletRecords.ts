import type { PlanningContextProxy } from 'questionpath';
import { useSelector } from 'react-redux';
import type { RootState } from '@/core/store/storeTypes';
import type { PalletInfo } from '@/questionpath/forms/PalletInfo';
import { FieldType } from '@/questionpath/forms/QuestionPathForm';
import type { QuestionPathFormFeedback } from '@/questionpath/forms/QuestionPathFormFeedback';
import { readLeadingNumber } from '../typed/typedText';

export type PalletRecords = readonly QuestionPathFormFeedback[];

/** The records of one special pallet have this name and its barcode. */
export const getSpecialGroupKey = (formId: number, { index }: PalletInfo, barcode = '') =>
  `${formId}_${index}_${barcode}`;

/** Everything that was counted for the place, job or product that the driver works on. */
export function getCountedPallets(
  { feedbacks, planningContext }: RootState['questionPath']['forms'],
  formId: number,
): PalletRecords {
  const isHere = (other: PlanningContextProxy) =>
    other.planningId === planningContext?.planningId && other.planningLevel === planningContext.planningLevel;
  return feedbacks.filter((record) => record.formId === formId && isHere(record.planningContext));
}

/** Those of one type, in their order. */
export function matchFeedbacks(
  records: PalletRecords,
  formId: number,
  palletInfo: PalletInfo,
): PalletRecords {
  const specialKey = getSpecialGroupKey(formId, palletInfo);
  const normalKey = `${formId}_${palletInfo.index}`;
  return records.filter(({ groupKey }) =>
    palletInfo.isSpecialPalletType ? groupKey.startsWith(specialKey) : groupKey === normalKey,
  );
}

/** Each special pallet with its records, the newest first. */
export function groupPallets(records: PalletRecords): PalletRecords[] {
  const groups = new Map<string, QuestionPathFormFeedback[]>();
  for (const record of records) {
    const group = groups.get(record.groupKey);
    if (group) group.push(record);
    else groups.set(record.groupKey, [record]);
  }
  return [...groups.values()].reverse();
}

export interface PalletAmounts {
  loaded: number;
  unloaded: number;
}

export const getPalletsTotal = (records: PalletRecords): PalletAmounts => ({
  loaded: sum(records, FieldType.AmountLoaded),
  unloaded: sum(records, FieldType.AmountUnloaded),
});

const sum = (records: PalletRecords, field: FieldType) =>
  records
    .filter(({ fieldType }) => fieldType === field)
    .reduce((total, { entryData = '' }) => total + Math.trunc(readLeadingNumber(entryData) ?? 0), 0);

/** Whether pallets are counted that come on the vehicle, that go off it, or both. */
export function usePalletDirections(): { canLoad: boolean; canUnload: boolean } {
  const amount = useSelector(({ config }: RootState) => config.planning.pallet.amount);
  return { canLoad: amount !== 'Unload', canUnload: amount !== 'Load' };
}
