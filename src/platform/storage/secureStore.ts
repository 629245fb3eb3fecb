import {
  AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY,
  deleteItemAsync,
  getItemAsync,
  setItemAsync,
} from 'expo-secure-store';
import { longTexts } from './longTexts';

// Push messages also reach the app behind a locked screen, and it needs the driver's token then. No backup takes it to
// another phone.
const options = { keychainAccessible: AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY };

export const { getSecret, setSecret, removeSecret, clearSecrets } = longTexts({
  getItem: (name) => getItemAsync(name, options),
  setItem: (name, text) => setItemAsync(name, text, options),
  deleteItem: (name) => deleteItemAsync(name, options),
});
