import { Divider } from 'component-kit/basics/Divider';
import { Typography } from 'component-kit/basics/Typography';
import { StyleSheet } from 'react-native';
import { useSelector } from 'react-redux';
import { ForceLogoutVehicleItem } from '../../signin/screens/ForceLogoutVehicleItem';
import type { LinkedVehicle } from '../../signin/signInTypes';
import { useTexts } from '../../startup/useTexts';
import type { RootState } from '../../store/RootState';

const shownVehicles = 3;

/** The vehicles that were linked last on this phone, the latest first. */
export function PreviousVehicleList({ onChoose }: { onChoose: (vehicle: LinkedVehicle) => void }) {
  const t = useTexts();
  const vehicles = useSelector(({ auth }: RootState) => auth.linkedVehicles);
  if (vehicles.length === 0) return null;
  return (
    <>
      <Divider style={styles.line} />
      <Typography style={styles.heading}>
        {t('vehicleLinkPage.vehicle_list_helper_text', 'Or Select from your previous vehicle')}
      </Typography>
      {vehicles
        .slice(-shownVehicles)
        .reverse()
        .map((vehicle) => (
          <ForceLogoutVehicleItem key={vehicle.id} vehicle={vehicle} onPress={() => onChoose(vehicle)} />
        ))}
    </>
  );
}

const styles = StyleSheet.create({ line: { marginTop: 24 }, heading: { marginVertical: 16 } });
