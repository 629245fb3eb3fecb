import type { DialogButton } from './dialogs';

const chosen = 'chosen';

/** Like the dialog of the component kit. This one is also used when the app could not start. */
const style = `
  .app-dialog { border: 0; border-radius: 8px; padding: 0; outline: 0; width: min(480px, calc(100vw - 36px)); max-width: none;
    font: 16px/1.4 NotoSans-Regular, system-ui, sans-serif; letter-spacing: 0.5px; color: #333; background: #fff;
    box-shadow: 0 12px 40px rgb(0 0 0 / 35%); }
  .app-dialog::backdrop { background: rgb(0 16 36 / 50%); }
  .app-dialog h2 { margin: 0; padding: 16px; color: #0070b4;
    font: 18px/1.4 NotoSans-SemiBold, system-ui, sans-serif; }
  .app-dialog p { margin: 0; padding: 8px 16px 24px; white-space: pre-line; }
  .app-dialog div { display: flex; flex-wrap: wrap; justify-content: flex-end; gap: 8px; padding: 8px;
    border-top: 1px solid #e0e0e0; }
  .app-dialog div:empty { display: none; }
  .app-dialog button { min-height: 44px; padding: 0 20px; border: 0; border-radius: 22px; cursor: pointer;
    font: 14px NotoSans-SemiBold, system-ui, sans-serif; letter-spacing: inherit; color: #fff; background: #0070b4; }
  .app-dialog button.cancel { border: 1px solid #9e9e9e; color: #333; background: none; }
  .app-dialog button.destructive { background: #b3261e; }`;

export function showDialog(
  title: string,
  message: string,
  buttons: DialogButton[],
  dismissible = true,
): void {
  addStyle();
  const dialog = document.createElement('dialog');
  dialog.className = 'app-dialog';
  dialog.setAttribute('aria-label', title);
  dialog.append(element('h2', title), element('p', message), buttonRow(dialog, buttons));
  dialog.addEventListener('click', (event) => {
    if (dismissible && event.target === dialog && isOutside(dialog, event)) dialog.close();
  });
  dialog.addEventListener('close', () => {
    // In the end, browsers let the Escape key close any dialog.
    if (!dismissible && dialog.returnValue !== chosen) dialog.showModal();
    else dialog.remove();
  });
  document.body.append(dialog);
  dialog.showModal();
}

function buttonRow(dialog: HTMLDialogElement, buttons: DialogButton[]): HTMLElement {
  const row = document.createElement('div');
  for (const { text, style: kind, onPress } of buttons) {
    const button = element('button', text);
    if (kind) button.className = kind;
    button.addEventListener('click', () => {
      dialog.close(chosen);
      onPress?.();
    });
    row.append(button);
  }
  return row;
}

function element(tag: string, text: string): HTMLElement {
  const made = document.createElement(tag);
  made.textContent = text;
  return made;
}

function isOutside(dialog: HTMLDialogElement, { clientX, clientY }: MouseEvent): boolean {
  const { left, right, top, bottom } = dialog.getBoundingClientRect();
  return clientX < left || clientX > right || clientY < top || clientY > bottom;
}

function addStyle(): void {
  if (document.getElementById('app-dialog-style')) return;
  const sheet = element('style', style);
  sheet.id = 'app-dialog-style';
  document.head.append(sheet);
}
