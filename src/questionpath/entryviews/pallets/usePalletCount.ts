import type { BufferReference, SetPalletEntry } from 'questionpath';
import { useMemo } from 'react';
import { useSelector } from 'react-redux';
import type { RootState } from '../../../core/store/RootState';
import type { PalletInfo } from '../../forms/PalletInfo';
import { PalletInfoForm } from '../../forms/PalletInfoForm';
import { getBufferValue } from '../../overview/getBufferValue';
import { useBuffers } from '../../overview/useBuffers';
import { readLeadingNumber } from '../readLeadingNumber';
import {
  getCountedPallets,
  getPalletsTotal,
  matchFeedbacks,
  type PalletAmounts,
  type PalletRecords,
} from './palletRecords';

const everyType = -1;

export interface PalletCount {
  types: readonly PalletInfo[];
  records: PalletRecords;
  totals: PalletAmounts;
  /** The question is about one type alone. */
  isSingle: boolean;
}

/** What the question asks for, and what the driver has counted of it. */
export function usePalletCount({
  singleItemId,
  displayFromStorageLoad,
  displayFromStorageUnload,
}: SetPalletEntry): PalletCount {
  const forms = useSelector(({ questionPath }: RootState) => questionPath.forms);
  const buffers = useBuffers();
  const isSingle = singleItemId !== everyType;
  const { types, records } = useMemo(() => {
    const { currentForm: form, planningContext } = forms;
    if (!(form instanceof PalletInfoForm)) return { types: [], records: [] };
    const counted = getCountedPallets(forms, form.formId);
    if (!isSingle)
      return { types: form.getPlanningLevelItems(planningContext?.planningLevel), records: counted };
    const type = form.getSingleItem(singleItemId);
    return type
      ? { types: [type], records: matchFeedbacks(counted, form.formId, type) }
      : { types: [], records: [] };
  }, [forms, isSingle, singleItemId]);

  const propose = (reference: BufferReference | undefined) =>
    readLeadingNumber(String((reference && getBufferValue(reference, buffers)) ?? '')) ?? 0;
  const totals =
    isSingle && records.length === 0
      ? { loaded: propose(displayFromStorageLoad), unloaded: propose(displayFromStorageUnload) }
      : getPalletsTotal(records);
  return { types, records, totals, isSingle };
}
