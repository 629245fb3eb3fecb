import { useSelector } from 'react-redux';
import { deviceTypes } from '../../../core/constants/deviceTypes';
import type { RootState } from '../../../core/store/RootState';
import { ActivityFilterBottomSheet } from './ActivityFilterBottomSheet';
import { ActivityFilterSideSheet } from './ActivityFilterSideSheet';
import type { ActivityFilterProps } from './useFilterSelection';

/** Lets the driver choose the period of the history. */
export function ActivityFilterSheet(props: ActivityFilterProps) {
  const isPhone = useSelector(({ device }: RootState) => device.deviceType === deviceTypes.phone);
  return isPhone ? <ActivityFilterBottomSheet {...props} /> : <ActivityFilterSideSheet {...props} />;
}
