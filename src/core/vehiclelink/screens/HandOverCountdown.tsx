import { Typography } from 'component-kit/basics/Typography';
import { Avatar } from 'component-kit/indicators/Avatar';
import { Timer } from 'component-kit/indicators/Timer';
import { useTheme } from 'component-kit/themes/useTheme';
import { StyleSheet, View } from 'react-native';
import { appConstants } from '../../constants/appConstants';

export interface HandOverCountdownProps {
  /** What happens when the time is up. */
  description: string;
  licensePlate?: string;
  /** What becomes of the vehicle meanwhile. */
  vehicleDescription: string;
  onComplete: () => void;
}

const { seconds } = appConstants.timerDuration;

/** Counts down to the moment at which a vehicle passes from one driver to another. */
export function HandOverCountdown({
  description,
  licensePlate,
  vehicleDescription,
  onComplete,
}: HandOverCountdownProps) {
  const { palette } = useTheme().colors;
  return (
    <View style={styles.column}>
      <Typography>{description}</Typography>
      <View style={styles.timer}>
        <Timer
          animation
          duration={seconds}
          startValue={seconds}
          endValue={0}
          radius={50}
          strokeWidth={10}
          onComplete={onComplete}
        />
      </View>
      <View style={styles.vehicle}>
        <Avatar
          icon={{ name: 'local-shipping' }}
          containerStyle={{ backgroundColor: palette.primary.main }}
        />
        <View style={styles.texts}>
          {licensePlate && <Typography variant="body1Bold">{licensePlate}</Typography>}
          <Typography variant="body2" style={{ color: palette.text.secondary }}>
            {vehicleDescription}
          </Typography>
        </View>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  column: { gap: 24, padding: 16 },
  timer: { alignItems: 'center' },
  vehicle: { flexDirection: 'row', alignItems: 'center', gap: 16 },
  texts: { flex: 1 },
});
