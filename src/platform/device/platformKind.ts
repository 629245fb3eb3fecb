import { Platform } from 'react-native';

export type PlatformKind = 'android' | 'ios';

/** Which of the two platforms' rules hold. A browser counts as Android. */
export const platformKind = (): PlatformKind => (Platform.OS === 'ios' ? 'ios' : 'android');

/** The Android API level; a recent one where there is none. */
export const apiLevel = (): number => (Platform.OS === 'android' ? Platform.Version : 34);
