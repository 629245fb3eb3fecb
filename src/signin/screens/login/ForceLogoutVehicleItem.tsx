import { Avatar } from 'component-kit/indicators/Avatar';
import { ListItem } from 'component-kit/lists/ListItem';
import { ListItemAsset } from 'component-kit/lists/ListItemAsset';
import { ListItemContent } from 'component-kit/lists/ListItemContent';
import { useTheme } from 'component-kit/themes/useTheme';
import { StyleSheet } from 'react-native';
import type { LinkedVehicle } from '@/signin/signInTypes';

export interface ForceLogoutVehicleItemProps {
  vehicle: LinkedVehicle;
  onPress?: () => void;
}

/** A vehicle that was linked by its code. */
export function ForceLogoutVehicleItem({ vehicle, onPress }: ForceLogoutVehicleItemProps) {
  const { main } = useTheme().colors.palette.primary;
  return (
    <ListItem testID="vehicleItem" bottomDivider onPress={onPress}>
      <ListItemContent style={onPress && styles.centred}>
        <ListItemAsset
          icon={<Avatar icon={{ name: 'local-shipping' }} containerStyle={{ backgroundColor: main }} />}
          title={vehicle.licensePlate}
          subtitle={vehicle.code}
        />
      </ListItemContent>
    </ListItem>
  );
}

const styles = StyleSheet.create({ centred: { alignItems: 'center' } });
