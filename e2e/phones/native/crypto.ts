import { createDecipheriv, createHash, randomFillSync, randomUUID } from 'node:crypto';
import type { AppProcess } from '../device/AppProcess';

const nonceLength = 12;
const tagLength = 16;

export function cryptoModules(app: AppProcess) {
  class EncryptionKey {
    bytes = Buffer.alloc(0);
    static async import(key: string, encoding: BufferEncoding) {
      return Object.assign(new EncryptionKey(), { bytes: Buffer.from(key, encoding) });
    }
  }
  class SealedData {
    bytes = Buffer.alloc(0);
    static fromCombined(combined: Uint8Array) {
      return Object.assign(new SealedData(), { bytes: Buffer.from(combined) });
    }
  }
  const decrypt = ({ bytes }: SealedData, key: EncryptionKey) => {
    const cipher = createDecipheriv('aes-256-gcm', key.bytes, bytes.subarray(0, nonceLength));
    cipher.setAuthTag(bytes.subarray(-tagLength));
    return app.bytes(Buffer.concat([cipher.update(bytes.subarray(nonceLength, -tagLength)), cipher.final()]));
  };
  return {
    ExpoCrypto: {
      randomUUID: () => randomUUID(),
      getRandomValues: (array: Uint8Array) => randomFillSync(array),
      digestStringAsync: (algorithm: string, text: string, { encoding }: { encoding: 'hex' | 'base64' }) =>
        app.later(() => createHash(algorithm).update(text).digest(encoding)),
    },
    ExpoCryptoAES: {
      EncryptionKey,
      SealedData,
      decryptAsync: (sealed: SealedData, key: EncryptionKey) => app.later(() => decrypt(sealed, key)),
    },
  };
}
