/*
 * Checks that the phone's downloadPath escapes awkward names and that decoding gives them back.
 */
import { expect, it, vi } from 'vitest';
import { downloadPath } from './downloads.ts';

// Empty is enough, since the modules use this package only inside functions that the test never
// calls.
vi.mock('expo-file-system', () => ({}));
vi.mock('./files', () => ({ documentsFolder: 'file:///data/files' }));
vi.mock('./storedFiles', () => import('./storedFiles.ts'));

it.each(['CMR [copy] 1|2.pdf', '100% {a}^b #1?.pdf', 'Füllstand.pdf'])(
  'a phone keeps "%s" under an address that Android takes',
  (name) => {
    const path = downloadPath(name);
    expect(path).toMatch(/^file:[\w/.%!'()*~-]+$/);
    expect(decodeURIComponent(path)).toBe(`file:///data/files/Corvanta/${name}`);
  },
);
