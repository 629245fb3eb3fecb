import { openTextStore } from './openTextStore';

/** The app's one key-value store. */
export const keyValueStore = openTextStore('values');
