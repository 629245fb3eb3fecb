import type { DialogButton } from './dialogs';

interface ShownDialog {
  title: string;
  message: string;
  buttons: DialogButton[];
  dismissible: boolean;
  /** For tests: the driver presses the button with this text. */
  press(text: string): void;
}

/** For tests: the dialogs shown so far, the newest last. */
export const shownDialogs: ShownDialog[] = [];

export function showDialog(
  title: string,
  message: string,
  buttons: DialogButton[],
  dismissible = true,
): void {
  shownDialogs.push({
    title,
    message,
    buttons,
    dismissible,
    press(text) {
      const button = buttons.find((candidate) => candidate.text === text);
      if (!button) throw new Error(`The dialog "${title}" has no button "${text}"`);
      button.onPress?.();
    },
  });
}
