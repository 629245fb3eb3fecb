import { getConfigs } from '../../../core/configuration/options/configurationOptions';
import type { RootState } from '../../../core/store/RootState';

/** Whether the driver may add products that nobody has planned. */
export const canAddProducts = ({ config }: RootState): boolean =>
  getConfigs(config.planning.scan.unplannedProduct).unplannedAllowed === true;
