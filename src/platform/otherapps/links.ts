import { Linking } from 'react-native';

export function canOpenLink(link: string): Promise<boolean> {
  return Linking.canOpenURL(link);
}

/** Hands the link to the system; rejects when no app takes it. */
export async function openLink(link: string): Promise<void> {
  await Linking.openURL(link);
}
