import type { DialogButton } from './dialogs';

const chosen = 'chosen';

const style = `
  .app-dialog { border: 0; border-radius: 12px; padding: 24px; width: min(420px, calc(100vw - 80px));
    font: 16px/1.5 'Noto Sans', system-ui, sans-serif; color: #1d1d1f; background: #fff;
    box-shadow: 0 12px 40px rgb(0 0 0 / 35%); }
  .app-dialog::backdrop { background: rgb(0 0 0 / 50%); }
  .app-dialog h2 { margin: 0 0 8px; font-size: 20px; line-height: 1.3; }
  .app-dialog p { margin: 0; white-space: pre-line; }
  .app-dialog div { display: flex; flex-wrap: wrap; justify-content: flex-end; gap: 8px; margin-top: 24px; }
  .app-dialog button { min-height: 44px; padding: 0 20px; border: 0; border-radius: 8px; cursor: pointer;
    font: inherit; font-weight: 600; color: #0b5cad; background: #e8f1fa; }
  .app-dialog button.destructive { color: #b3261e; background: #fbeaea; }
  @media (prefers-color-scheme: dark) {
    .app-dialog { color: #f2f2f4; background: #26282c; }
    .app-dialog button { color: #9ecbff; background: #34404d; }
    .app-dialog button.destructive { color: #ffb4ab; background: #4a2f2d; }
  }`;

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
    // Browsers let the Escape key close any dialog in the end.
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
