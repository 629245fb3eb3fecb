import { useEffect, useEffectEvent, useRef } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import type { AppDispatch } from '../../../core/store/AppStore';
import type { RootState } from '../../../core/store/RootState';
import { ProductScanType } from '../../forms/ProductScanType';
import { recordProductScan } from './recordProductScan';

/** Tells the office of a product that the driver adds as soon as the planning has stored it, also without network. */
export function useAddedProduct(onAdded: () => void): void {
  const dispatch = useDispatch<AppDispatch>();
  const item = useSelector(({ setScan }: RootState) => setScan.unPlannedItem);
  const before = useRef(item);
  const record = useEffectEvent(() => {
    if (!item?.PlanningId) return;
    dispatch(recordProductScan(item.PlanningId, String(item.Displaytext ?? ''), ProductScanType.New));
    onAdded();
  });
  useEffect(() => {
    if (before.current === item) return;
    before.current = item;
    record();
  }, [item]);
}
