import {
  AESEncryptionKey,
  AESSealedData,
  aesDecryptAsync,
  CryptoDigestAlgorithm,
  digestStringAsync,
} from 'expo-crypto';

/**
 * The contents of a chat push. They come as the base64 of nonce, text and tag in AES-256-GCM; the key is the SHA-256
 * of the chat service's secret, a colon and the message's id. Rejects when any of that does not fit.
 */
export async function decryptMessage(cipherText: string, messageId: string, secret: string): Promise<string> {
  const hash = await digestStringAsync(CryptoDigestAlgorithm.SHA256, `${secret}:${messageId}`);
  const key = await AESEncryptionKey.import(hash, 'hex');
  const sealed = Uint8Array.from(atob(cipherText), (letter) => letter.charCodeAt(0));
  return new TextDecoder().decode(await aesDecryptAsync(AESSealedData.fromCombined(sealed), key));
}
