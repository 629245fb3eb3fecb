import { Typography } from 'component-kit/basics/Typography';
import { Avatar } from 'component-kit/indicators/Avatar';
import { useTheme } from 'component-kit/themes/useTheme';
import { Timer } from 'component-kit/timers/Timer';
import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { appConstants } from '@/core/constants/appConstants';
import { SafeAreaContainer } from '@/core/screens/SafeAreaContainer';
import { BottomBar, PageTitle } from '@/signin/screens/frame/pageParts';

export interface HandOverCountdownProps {
  /** Says what happens when the time is up. */
  description: string;
  licensePlate?: string;
  /** Says what happens to the vehicle until then. */
  vehicleDescription: string;
  onComplete: () => void;
}

const { seconds } = appConstants.timerDuration;

/** Counts down to the moment at which the vehicle goes to the other driver. */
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

export interface HandOverPageProps {
  title: string;
  buttons: ReactNode;
  children: ReactNode;
}

/** The layout of both hand-over pages of a phone. */
export function HandOverPage({ title, buttons, children }: HandOverPageProps) {
  return (
    <SafeAreaContainer>
      <PageTitle>{title}</PageTitle>
      <ScrollView style={styles.content}>{children}</ScrollView>
      <BottomBar>{buttons}</BottomBar>
    </SafeAreaContainer>
  );
}

const styles = StyleSheet.create({
  column: { gap: 24, padding: 16 },
  timer: { alignItems: 'center' },
  vehicle: { flexDirection: 'row', alignItems: 'center', gap: 16 },
  texts: { flex: 1 },
  content: { flex: 1 },
});
