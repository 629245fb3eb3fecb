import { openTextStore } from './openTextStore';

const texts = openTextStore('preferences');

/** Small settings in named groups. They are kept when the key-value store is cleared. */
export const preferencesStore = {
  getData: (key: string, group: string): Promise<string | undefined> => texts.getItem(`${group}/${key}`),
  setData: (key: string, value: string, group: string): Promise<void> =>
    texts.setItem(`${group}/${key}`, value),
};
