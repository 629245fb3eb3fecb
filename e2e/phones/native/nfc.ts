import type { AppProcess } from '../device/AppProcess';
import { lenient } from './lenient';

type Answer = (error: string | null, result?: unknown) => void;

interface Session {
  /** Waits for the next tag. */
  request?: Answer;
  tagId?: string;
  isClosing: boolean;
}

/** Milliseconds. */
const closingTime = 500;

/**
 * The sheet of an iPhone for tags, like `RNNfcManager.swift` of react-native-nfc-manager: only one can be open, it
 * takes a moment to close, and a request for a tag fails when it does.
 */
export class NfcSheet {
  private session?: Session;

  constructor(private readonly app: AppProcess) {}

  readonly module = lenient({
    onDiscoverTag: null,
    onDiscoverBackgroundTag: null,
    onSessionClosed: null,
    onStateChanged: null,
    start: (tell: Answer) => tell(null),
    isEnabled: (tell: Answer) => tell(null, true),
    requestTechnology: (_techs: string[], _options: object, tell: Answer) => {
      if (this.session) return tell('Duplicated registration');
      this.session = { request: tell, isClosing: false };
    },
    restartTechnologyRequest: (tell: Answer) => {
      if (!this.session) return tell('No active registration');
      this.session.request = tell;
    },
    getTag: (_readNdef: boolean, tell: Answer) => tell(null, { id: this.session?.tagId, tech: 'mifare' }),
    cancelTechnologyRequest: (tell: Answer) => {
      if (!this.session) return tell('Not even registered');
      if (this.session.isClosing) return tell('Duplicated registration');
      this.close(tell);
    },
  });

  get isOpen(): boolean {
    return this.session?.isClosing === false;
  }

  holdTag(tagId: string): void {
    const { session } = this;
    if (!session || session.isClosing) throw new Error('No sheet is open that would read the tag');
    const { request } = session;
    Object.assign(session, { request: undefined, tagId });
    this.app.run(() => request?.(null, 'Ndef'));
  }

  /** The driver presses "Cancel", or a minute has passed. */
  close(tell?: Answer): void {
    const { session } = this;
    if (!session) throw new Error('No sheet is open');
    session.isClosing = true;
    this.app.after(closingTime, () => {
      this.session = undefined;
      session.request?.('NFCError:200');
      tell?.(null);
    });
  }
}
