import type { StyleSpecification } from '@maplibre/maplibre-react-native';
import { useEffect, useMemo, useState } from 'react';
import { onNetworkChange } from '../device/network';
import { keyValueStore } from '../storage/keyValueStore';
import { plainStyle } from './canvas';
import type { BaseMap } from './mapTypes';

const vectorStyles = new Map<string, StyleSpecification>();

/**
 * The plain style until the vector style is loaded. Undefined while the device looks for a stored one. The libraries
 * draw nothing until they have a style, so without network a phone would never show a marker.
 */
export function useMapStyle(baseMap: BaseMap): StyleSpecification | undefined {
  const { styleUrl } = baseMap;
  const plain = useMemo(() => plainStyle(baseMap), [baseMap]);
  const [, setArrived] = useState<StyleSpecification>();
  const [searchedUrl, setSearchedUrl] = useState<string>();

  useEffect(() => {
    if (!styleUrl || vectorStyles.has(styleUrl)) return;
    const key = `mapStyle ${styleUrl}`;
    const take = (style: StyleSpecification) => {
      if (vectorStyles.has(styleUrl)) return;
      vectorStyles.set(styleUrl, style);
      setArrived(style);
    };
    let isFetched = false;
    const download = async () => {
      const style = await fetch(styleUrl).then((response) => response.json());
      if (isFetched || !Array.isArray(style?.layers)) return;
      isFetched = true;
      take(style);
      await keyValueStore.setItem(key, JSON.stringify(style));
    };
    const tryToDownload = () => void download().catch(() => undefined);

    keyValueStore
      .getItem(key)
      .then((text) => text && take(JSON.parse(text)))
      .catch(() => undefined)
      .then(() => setSearchedUrl(styleUrl));
    tryToDownload();
    return onNetworkChange(({ isConnected }) => isConnected && !isFetched && tryToDownload());
  }, [styleUrl]);

  if (!styleUrl) return plain;
  return vectorStyles.get(styleUrl) ?? (searchedUrl === styleUrl ? plain : undefined);
}
