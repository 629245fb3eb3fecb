import type { RootState } from '@/core/store/storeTypes';

/**
 * Whether the driver has come from the settings, and may go back there without a change. An initial password has to be
 * changed.
 */
export const mayKeepPassword = ({ setting }: RootState): boolean =>
  setting.validatePasswordStatus === 'success';
