import { Linking } from 'react-native';

export function canOpenLink(link: string): Promise<boolean> {
  return Linking.canOpenURL(link);
}

/** Passes the link to the system. Rejects when no app can open it. */
export async function openLink(link: string): Promise<void> {
  await Linking.openURL(link);
}
