import { AFTER_FIRST_UNLOCK, deleteItemAsync, getItemAsync, setItemAsync } from 'expo-secure-store';
import { longTexts } from './longTexts';

// Push messages also reach the app behind a locked screen, and it needs the driver's token then.
const options = { keychainAccessible: AFTER_FIRST_UNLOCK };

export const { getSecret, setSecret, removeSecret } = longTexts({
  getItem: (name) => getItemAsync(name, options),
  setItem: (name, text) => setItemAsync(name, text, options),
  deleteItem: (name) => deleteItemAsync(name, options),
});
