import type { Locator } from '@playwright/test';

/**
 * Taps the control, and `gap` milliseconds after each tap whatever lies at that place by then. The page itself times the
 * further touches, so that a busy machine does not turn them into taps of their own.
 */
export async function tapInARow(control: Locator, taps: number, gap: number): Promise<void> {
  const further = await control.page().evaluateHandle(
    ([touches, wait]) => {
      const { promise, resolve } = Promise.withResolvers<void>();
      const touchAgain = ({ clientX, clientY }: MouseEvent, left: number) => {
        if (left === 0) return resolve();
        setTimeout(() => {
          const touch = { clientX, clientY, detail: 1, bubbles: true, cancelable: true };
          const touched = document.elementFromPoint(clientX, clientY);
          for (const type of ['pointerdown', 'pointerup', 'click']) {
            touched?.dispatchEvent(new PointerEvent(type, touch));
          }
          touchAgain(touch as MouseEvent, left - 1);
        }, wait);
      };
      addEventListener('click', (first) => touchAgain(first, touches), { capture: true, once: true });
      return { areOver: promise };
    },
    [taps - 1, gap] as const,
  );
  await control.tap();
  await further.evaluate(({ areOver }) => areOver);
}

export const doubleTap = (control: Locator, gap: number): Promise<void> => tapInARow(control, 2, gap);
