import { getUniqueId } from '@/platform/crypto/uniqueId';

/** A random UUID of version 4. */
export function newUuid(): string {
  const digits = getUniqueId().replaceAll('-', '');
  const variant = '89ab'[Number.parseInt(digits.charAt(16), 16) % 4];
  return digits.replace(/^(.{8})(.{4}).(.{3}).(.{3})/, `$1-$2-4$3-${variant}$4-`);
}
