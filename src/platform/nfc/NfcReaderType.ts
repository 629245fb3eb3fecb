/** Reads the ids of NFC tags that are held to the device. Every `on...` gives what ends the listening. */
export interface NfcReader {
  start(): Promise<void>;
  /** Whether the driver has NFC switched on. */
  isEnabled(): Promise<boolean>;
  onStateChanged(listener: () => void): () => void;
  onTag(listener: (tagId: string) => void): () => void;
  onSessionEnd(listener: () => void): () => void;
  /** From now on tags come here, not to the system. On an iPhone it settles when the reading has ended. */
  registerTagEvent(): Promise<void>;
  unregisterTagEvent(): Promise<void>;
  /** Where the driver switches NFC on. */
  openSettings(): Promise<void>;
}
