import { useSelector } from 'react-redux';
import { deviceTypes } from '@/core/constants/appConstants';
import type { RootState } from '@/core/store/storeTypes';

export const useIsTablet = (): boolean =>
  useSelector(({ device }: RootState) => device.deviceType === deviceTypes.tablet);
