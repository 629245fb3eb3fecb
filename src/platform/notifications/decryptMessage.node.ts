import { createDecipheriv, createHash } from 'node:crypto';

export async function decryptMessage(cipherText: string, messageId: string, secret: string): Promise<string> {
  const sealed = Buffer.from(cipherText, 'base64');
  const key = createHash('sha256').update(`${secret}:${messageId}`).digest();
  const cipher = createDecipheriv('aes-256-gcm', key, sealed.subarray(0, 12)).setAuthTag(
    sealed.subarray(-16),
  );
  return Buffer.concat([cipher.update(sealed.subarray(12, -16)), cipher.final()]).toString();
}
