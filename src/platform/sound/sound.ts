import { type AudioPlayer, createAudioPlayer, setAudioModeAsync } from 'expo-audio';
import { Platform } from 'react-native';

// On an iPhone every sound of an app, and what it reads out, silences music and the navigation's voice otherwise.
if (Platform.OS === 'ios') {
  setAudioModeAsync({ interruptionMode: 'mixWithOthers', playsInSilentMode: false }).catch(() => undefined);
}

let player: AudioPlayer | undefined;
/** Counts the requests, so that a sound that was stopped while it went back to its start stays silent. */
let requests = 0;

/** Plays the app's notification sound from its start; a repeating one plays until `stopSound`. */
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
  // An iPhone that was locked meanwhile has paused it before, and would take it up again when the app is opened.
  player?.remove();
  player = undefined;
}
