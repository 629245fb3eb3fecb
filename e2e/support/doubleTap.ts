import type { Locator } from '@playwright/test';

interface Taps {
  count: number;
  /** Milliseconds between two taps. */
  gap: number;
  /** Milliseconds by which a slow phone handles each touch late. */
  delay?: number;
}

/**
 * Taps the control, and then again and again whatever is at its position. The page times the further touches itself,
 * because on a busy machine they would become separate taps.
 */
export async function tapInARow(control: Locator, { count, gap, delay = 0 }: Taps): Promise<void> {
  const further = await control.page().evaluateHandle(
    ({ touches, wait, lateness }) => {
      const { promise, resolve } = Promise.withResolvers<void>();
      const touchAgain = (clientX: number, clientY: number, timeStamp: number, left: number) => {
        if (left === 0) return resolve();
        setTimeout(() => {
          for (const type of ['pointerdown', 'pointerup', 'click']) {
            const touch = { clientX, clientY, detail: 1, bubbles: true, cancelable: true };
            const event = new PointerEvent(type, touch);
            Object.defineProperty(event, 'timeStamp', { value: timeStamp });
            document.elementFromPoint(clientX, clientY)?.dispatchEvent(event);
          }
          touchAgain(clientX, clientY, timeStamp + wait, left - 1);
        }, wait + lateness);
      };
      const begin = ({ clientX, clientY, timeStamp }: MouseEvent) =>
        touchAgain(clientX, clientY, timeStamp + wait, touches);
      addEventListener('click', begin, { capture: true, once: true });
      return { areOver: promise };
    },
    { touches: count - 1, wait: gap, lateness: delay },
  );
  await control.tap();
  await further.evaluate(({ areOver }) => areOver);
}

export const doubleTap = (control: Locator, gap: number): Promise<void> =>
  tapInARow(control, { count: 2, gap });
