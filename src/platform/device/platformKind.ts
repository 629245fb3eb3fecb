import { Platform } from 'react-native';

export type PlatformKind = 'android' | 'ios';

/** The platform whose rules apply. A browser counts as Android. */
export const platformKind = (): PlatformKind => (Platform.OS === 'ios' ? 'ios' : 'android');

/** The Android API level. On other platforms, that of a recent Android. */
export const apiLevel = (): number => (Platform.OS === 'android' ? Platform.Version : 34);
