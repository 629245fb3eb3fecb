import { useSelector } from 'react-redux';
import { deviceTypes } from '../../core/constants/deviceTypes';
import type { RootState } from '../../core/store/RootState';

export const useIsTablet = (): boolean =>
  useSelector(({ device }: RootState) => device.deviceType === deviceTypes.tablet);
