import {
  AESEncryptionKey,
  AESSealedData,
  aesDecryptAsync,
  CryptoDigestAlgorithm,
  digestStringAsync,
} from 'expo-crypto';

/**
 * Decrypts the contents of a chat push: base64 of nonce, text and tag in AES-256-GCM. The key is the SHA-256 of the
 * chat service's secret, a colon and the id of the message. Rejects when any of these do not match.
 */
export async function decryptMessage(cipherText: string, messageId: string, secret: string): Promise<string> {
  const hash = await digestStringAsync(CryptoDigestAlgorithm.SHA256, `${secret}:${messageId}`);
  const key = await AESEncryptionKey.import(hash, 'hex');
  const sealed = Uint8Array.from(atob(cipherText), (letter) => letter.charCodeAt(0));
  return new TextDecoder().decode(await aesDecryptAsync(AESSealedData.fromCombined(sealed), key));
}
