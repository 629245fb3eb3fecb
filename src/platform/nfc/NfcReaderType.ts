/** Reads the ids of NFC tags that are held to the device. */
export interface NfcReader {
  /** Tags are read only while a sheet of the system's is open. The driver can close it, and it goes by itself. */
  readonly hasSheet: boolean;
  start(): Promise<void>;
  /** Whether the driver has NFC switched on. */
  isEnabled(): Promise<boolean>;
  /** Gives the function that ends the listening. */
  onStateChanged(listener: () => void): () => void;
  /** From now on tags come here, not to the system. Gives the function that ends it. */
  readTags(reading: TagReading): () => void;
  /** Where the driver switches NFC on. */
  openSettings(): Promise<void>;
}

export interface TagReading {
  /** What the system's sheet says. */
  invitation: string;
  onTag(tagId: string): void;
  onFailure(error: unknown): void;
}
