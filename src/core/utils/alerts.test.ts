import { expect, test, vi } from 'vitest';
import { logger } from '@/core/logging/logger';
import * as dialogs from '@/platform/screen/dialogs.node';
import { createNotImplementedWarning } from './alerts';

test('the driver is told that a page is still to come, and the log names the page', () => {
  const info = vi.spyOn(logger, 'info');
  createNotImplementedWarning('TicketsPage');
  const dialog = dialogs.shownDialogs.at(-1);
  expect(dialog).toMatchObject({ title: 'Not implemented', dismissible: true });
  dialog?.press('OK');
  expect(info).toHaveBeenCalledWith('TicketsPage | notImplementedWarning | OK Pressed');
});
