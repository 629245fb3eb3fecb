import { useSelector } from 'react-redux';
import type { RootState } from '../../core/store/RootState';
import { ScanCounters } from './productscan/ScanCounters';
import { sortScanRecords } from './productscan/sortScanRecords';

/** The counters of a product scan, for the camera's picture. */
export function ScanCounterBar() {
  const records = useSelector(({ setScan }: RootState) => setScan.barcodes);
  return <ScanCounters {...sortScanRecords(records)} />;
}
