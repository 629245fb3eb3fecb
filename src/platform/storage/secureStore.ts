import {
  AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY,
  deleteItemAsync,
  getItemAsync,
  setItemAsync,
} from 'expo-secure-store';
import { longTexts } from './longTexts';

// Pushes reach the app while the screen is locked too, and it then needs the driver's token. The secrets are not part
// of a backup for another phone.
const options = { keychainAccessible: AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY };

export const { getSecret, setSecret, removeSecret, clearSecrets } = longTexts({
  getItem: (name) => getItemAsync(name, options),
  setItem: (name, text) => setItemAsync(name, text, options),
  deleteItem: (name) => deleteItemAsync(name, options),
});
