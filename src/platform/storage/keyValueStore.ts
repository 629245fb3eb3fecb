import { openTextStore } from './openTextStore';

/** The key-value store of the app. */
export const keyValueStore = openTextStore('values');
