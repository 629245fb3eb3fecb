import { openTextStore } from './openTextStore';

const secrets = openTextStore('secrets');

export const getSecret = (key: string): Promise<string | undefined> => secrets.getItem(key);
export const setSecret = (key: string, text: string): Promise<void> => secrets.setItem(key, text);
export const clearSecrets = (): Promise<void> => secrets.clear();
export const removeSecret = (key: string): Promise<void> => secrets.removeItem(key);
