import type { Locator } from '@playwright/test';

interface Taps {
  count: number;
  /** Milliseconds from one to the next. */
  gap: number;
  /** So much later than that a slow phone hears of each. */
  delay?: number;
}

/**
 * Taps the control, and then again and again whatever lies at that place by then. The page itself times the further
 * touches, so that a busy machine does not turn them into taps of their own.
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
