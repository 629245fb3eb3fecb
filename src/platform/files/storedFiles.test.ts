/*
 * Checks that the phone's pathOf and readyDisplayAddress swap an outdated app folder for the
 * present one.
 */
import { expect, it, vi } from 'vitest';
import { pathOf, readyDisplayAddress } from './storedFiles.ts';

vi.mock('expo-file-system', () => ({}));
vi.mock('./files', () => ({
  documentsFolder: 'file:///var/mobile/Containers/Data/Application/NEW-1/Documents',
}));

it.each([
  'file:///var/mobile/Containers/Data/Application/OLD-1/Documents/7/seal.jpg',
  '/private/var/mobile/Containers/Data/Application/OLD-1/Library/Caches/seal.jpg',
])('what an iPhone has stored as %s is found after an update of the app', (address) => {
  // Only the folder's name may change; the beginning and the rest of the address must survive.
  const place = address.replace('OLD-1', 'NEW-1');
  expect([pathOf(address), readyDisplayAddress(address)]).toEqual([place, place]);
});
