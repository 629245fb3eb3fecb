import { type AudioPlayer, createAudioPlayer, setAudioModeAsync } from 'expo-audio';
import { Platform } from 'react-native';

// Otherwise every sound of the app, and everything that it reads aloud, would stop music and navigation on an iPhone.
if (Platform.OS === 'ios') {
  setAudioModeAsync({ interruptionMode: 'mixWithOthers', playsInSilentMode: false }).catch(() => undefined);
}

let player: AudioPlayer | undefined;
/** The number of requests. A sound must not start when `stopSound` was called during `seekTo`. */
let requests = 0;

/** Plays the app's notification sound from the start. A repeating sound plays until `stopSound`. */
export async function playSound(isRepeating: boolean): Promise<void> {
  requests += 1;
  const request = requests;
  player ??= createAudioPlayer(require('../../../assets/notification.wav'));
  player.loop = isRepeating;
  await player.seekTo(0);
  if (request === requests) player.play();
}

export function stopSound(): void {
  requests += 1;
  player?.pause();
  // An iPhone pauses a sound when it is locked, and would continue it when the app is opened.
  player?.remove();
  player = undefined;
}
