import { deleteFile, documentsFolder, fileSize, readText } from '@/platform/files/files';
import type { InstructionSetInfo } from '../store/storedRecords';
import { InstructionSetReader, type OnStatus } from './InstructionSetReader';
import { InstructionsetUploadStatus } from './instructionsetSender';

export const instructionSetFolder = `${documentsFolder}/is`;

/** Where a received instruction set lies until it is stored. */
export const instructionSetFile = (fileName: string): string => `${instructionSetFolder}/${fileName}`;

/** Reads the customer's instruction set, with all of his actions, and stores it in the place of the old one. */
export class InstructionSetXmlParser extends InstructionSetReader {
  filename = '';

  /** Nothing when the file cannot be read or its set cannot be stored. Deletes the file when it is stored. */
  async parseIsFromFile(
    fileName: string,
    onStatus?: OnStatus,
    beforeStore?: () => void,
  ): Promise<InstructionSetInfo | undefined> {
    this.filename = instructionSetFile(fileName);
    this.logInfo('starting to parse the instruction set file: ', this.filename);
    onStatus?.(InstructionsetUploadStatus.readFromFile);
    try {
      await fileSize(this.filename);
    } catch {
      this.logError('Parse error: file ', this.filename, " doesn't exist anymore");
      return undefined;
    }
    try {
      const isStored = await this.parseIsFromString(await readText(this.filename), onStatus, beforeStore);
      if (!isStored) return undefined;
      await this.tryDeleteBackupFile();
      return this.instructionSetInfo;
    } catch (error) {
      this.logError('Failed to parse xml: ', this.filename, ', reason: ', error);
      return undefined;
    }
  }

  /** False when the text is no document; rejects when it cannot be understood or stored. */
  parseIsFromString(xml: string, onStatus?: OnStatus, beforeStore?: () => void): Promise<boolean> {
    return this.readAndStore(xml, onStatus, beforeStore);
  }

  private async tryDeleteBackupFile(): Promise<void> {
    try {
      await deleteFile(this.filename);
      this.logInfo('deleting file ', this.filename);
    } catch (error) {
      this.logError('validate exception deleting backup IS. Error: ', error);
    }
  }
}
