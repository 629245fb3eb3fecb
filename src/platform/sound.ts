import { type AudioPlayer, createAudioPlayer } from 'expo-audio';

let player: AudioPlayer | undefined;

/** Plays the app's notification sound from its start; a repeating one plays until `stopSound`. */
export async function playSound(isRepeating: boolean): Promise<void> {
  player ??= createAudioPlayer(require('../../assets/notification.wav'));
  player.loop = isRepeating;
  await player.seekTo(0);
  player.play();
}

export function stopSound(): void {
  player?.pause();
}
