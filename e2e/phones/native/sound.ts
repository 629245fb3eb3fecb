import type { Device } from '../device/Device';
import { SharedObject } from './sharedObjects';

interface Player {
  isPlaying: boolean;
  /** Whether the system has paused the sound and will continue it. */
  wasPlaying: boolean;
}

/** The sounds of the app and the texts that it reads aloud. */
export class Loudspeaker {
  private readonly players = new Set<Player>();
  private hasVoice = true;
  readonly modules: Record<string, object>;

  constructor(private readonly device: Device) {
    const { players } = this;
    class AudioPlayer extends SharedObject implements Player {
      isPlaying = false;
      wasPlaying = false;
      constructor() {
        super();
        players.add(this);
      }
      async seekTo() {}
      play() {
        this.isPlaying = true;
      }
      pause() {
        this.isPlaying = false;
      }
      remove() {
        players.delete(this);
      }
      replace() {}
    }
    this.modules = {
      ExpoAudio: {
        AudioPlayer,
        AudioRecorder: class extends SharedObject {},
        AudioPlaylist: class extends SharedObject {},
      },
      ExpoSpeech: {
        getVoices: async () => [{ identifier: 'played', name: 'Played', language: 'en-US' }],
        speak: (_id: string, text: string) => this.hasVoice && device.spoken.push(text),
      },
    };
  }

  get isPlaying(): boolean {
    return [...this.players].some((player) => player.isPlaying);
  }

  /** Like `SpeechModule.kt` of expo-speech: the voice is lost with the screens, and the module creates no other. */
  closeScreens(): void {
    this.hasVoice = false;
  }

  /** Like `AudioModule.swift` of expo-audio. */
  changeAppState(state: Device['appState']): void {
    if (this.device.os !== 'ios') return;
    for (const player of this.players) {
      if (state === 'active') {
        player.isPlaying ||= player.wasPlaying;
        player.wasPlaying = false;
      } else if (player.isPlaying) {
        player.wasPlaying = true;
        player.isPlaying = false;
      }
    }
  }
}
