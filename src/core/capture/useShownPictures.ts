import { useEffect, useMemo, useState } from 'react';
import { displayAddress, readyDisplayAddress } from '@/platform/files/storedFiles';

/**
 * The pictures, each with a `url` that a screen can load. A browser has to read a stored one first; until then its
 * `url` is empty. For drawing only: files are opened and sent by the address that they came with.
 */
export function useShownPictures<Picture extends { url: string }>(pictures: readonly Picture[]): Picture[] {
  const [read, setRead] = useState<Record<string, string>>({});
  const unread = pictures.filter(({ url }) => (readyDisplayAddress(url) ?? read[url]) === undefined);
  const wanted = unread.map(({ url }) => url).join('\n');

  useEffect(() => {
    for (const url of wanted ? wanted.split('\n') : []) {
      void displayAddress(url)
        .catch(() => '')
        .then((shown) => setRead((known) => ({ ...known, [url]: shown })));
    }
  }, [wanted]);

  return useMemo(
    () =>
      pictures.map((picture) => ({
        ...picture,
        url: readyDisplayAddress(picture.url) ?? read[picture.url] ?? '',
      })),
    [pictures, read],
  );
}
