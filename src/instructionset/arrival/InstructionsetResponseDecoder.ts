import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { inflateBase64 } from '@/platform/files/compression';

/** Unpacks an instruction set as the backend sends it: a zlib stream in base64. */
export const InstructionsetResponseDecoder = {
  /** Gives nothing for an empty text. Rejects when the text is damaged. `id` is only logged. */
  async decodeIs(id: string | number | undefined, text: string | undefined): Promise<string | undefined> {
    if (!text) return undefined;
    const decoded = inflateBase64(text);
    logger.info(
      LogFeatures.QUESTIONPATH,
      `InstructionsetResponseDecoder | decodeIs(id: ${id}) - length of the answer: ${text.length}`,
      `, of its bytes: ${Math.floor((text.replace(/=+$/, '').length * 3) / 4)}, of the text: ${decoded.length}`,
    );
    return decoded;
  },
};
