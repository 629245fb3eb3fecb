import { deleteFile, documentsFolder, fileSize, readText } from '@/platform/files/files';
import type { InstructionSetInfo } from '../store/storedRecords';
import { InstructionSetReader, type OnStatus } from './InstructionSetReader';
import { InstructionsetUploadStatus } from './instructionsetSender';

export const instructionSetFolder = `${documentsFolder}/is`;

/** The file in which a received instruction set is kept until it is stored in the database. */
export const instructionSetFile = (fileName: string): string => `${instructionSetFolder}/${fileName}`;

/** Reads the company's instruction set and stores it in place of the old one. */
export class InstructionSetXmlParser extends InstructionSetReader {
  filename = '';

  /** Gives nothing when the set cannot be read or stored. Deletes the file once the set is stored. */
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

  /** False when `xml` is not an XML document. Rejects when the set is invalid or cannot be stored. */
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
