import { useSelector } from 'react-redux';
import { useTexts } from '../../startup/useTexts';
import type { RootState } from '../../store/RootState';
import { HandOverCountdown } from './HandOverCountdown';

/** Tells the driver how long the vehicle stays. */
export function SignOutCountdown({ onComplete }: { onComplete: () => void }) {
  const t = useTexts();
  const vehicle = useSelector(({ linkVehicleReducer }: RootState) => linkVehicleReducer.selectedVehicle);
  return (
    <HandOverCountdown
      description={t(
        'automaticSignout.description',
        'You will be automatically signed out once the timer is over.',
      )}
      licensePlate={vehicle ? vehicle.licensePlate : undefined}
      vehicleDescription={t(
        'automaticSignout.vehicleDescription',
        'Another driver asks for this vehicle. Deny if you still need it.',
      )}
      onComplete={onComplete}
    />
  );
}
