import { reloadAppAsync } from 'expo';

export function restartApp(): void {
  void reloadAppAsync('The driver asked for a restart');
}
