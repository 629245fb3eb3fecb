/*
 * Chooses between a real-time countdown and a ring that fills once. Changing `animation` mounts
 * the other component, which starts anew.
 */
import { View } from 'react-native';
import { TimerCountdown } from './TimerCountdown';
import { TimerDonut } from './TimerDonut';
import type { TimerProps } from './TimerProps';

export function Timer({ animation = false, ...props }: TimerProps) {
  return <View>{animation ? <TimerCountdown {...props} /> : <TimerDonut {...props} />}</View>;
}
