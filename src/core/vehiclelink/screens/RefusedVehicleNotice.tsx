import { Alert } from 'component-kit/layout/Alert';
import { useTexts } from '../../startup/useTexts';
import type { RefusedVehicle } from './useVehicleChoice';

/** Why the driver is back at the list. */
export function RefusedVehicleNotice({ vehicle, reason }: RefusedVehicle) {
  const t = useTexts();
  const name = vehicle.licensePlate || vehicle.displayName || '';
  const message = reason
    ? t('selectVehicle.refused', 'You can’t take {{name}}: {{reason}}', { name, reason })
    : t('selectVehicle.taken', 'Another driver has {{name}}. Choose another vehicle.', { name });
  return <Alert testID="refusedVehicle" type="error" message={message} />;
}
