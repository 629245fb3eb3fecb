/** Reads the ids of NFC tags that are held to the device. */
export interface NfcReader {
  /** Tags can only be read while a sheet of the system is open. It closes by itself, or the driver closes it. */
  readonly hasSheet: boolean;
  start(): Promise<void>;
  /** Whether NFC is switched on. */
  isEnabled(): Promise<boolean>;
  /** Returns the function that ends the listening. */
  onStateChanged(listener: () => void): () => void;
  /** Passes the tags to the app instead of the system. Returns the function that ends it. */
  readTags(reading: TagReading): () => void;
  /** Opens the settings page on which the driver can switch on NFC. */
  openSettings(): Promise<void>;
}

export interface TagReading {
  /** The text in the system's sheet. */
  invitation: string;
  onTag(tagId: string): void;
  onFailure(error: unknown): void;
}
