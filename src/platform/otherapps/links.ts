import { Linking } from 'react-native';

/** The link that started the app, if one did. */
export async function getStartingLink(): Promise<string | undefined> {
  return (await Linking.getInitialURL()) ?? undefined;
}

/** Links that other apps open while this one runs. */
export function onLink(listener: (link: string) => void): () => void {
  const subscription = Linking.addEventListener('url', ({ url }) => listener(url));
  return () => subscription.remove();
}

export function canOpenLink(link: string): Promise<boolean> {
  return Linking.canOpenURL(link);
}

/** Hands the link to the system; rejects when no app takes it. */
export async function openLink(link: string): Promise<void> {
  await Linking.openURL(link);
}
