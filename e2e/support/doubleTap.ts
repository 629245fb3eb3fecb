import type { Locator } from '@playwright/test';

/**
 * Taps the control, and after `gap` milliseconds whatever lies at that place by then. The page itself times the second
 * touch, so that a busy machine does not turn it into a tap of its own.
 */
export async function doubleTap(control: Locator, gap: number): Promise<void> {
  const second = await control.page().evaluateHandle((wait) => {
    const { promise, resolve } = Promise.withResolvers<void>();
    const touchAgain = ({ clientX, clientY }: MouseEvent) => {
      const touch = { clientX, clientY, detail: 1, bubbles: true, cancelable: true };
      const touched = document.elementFromPoint(clientX, clientY);
      for (const type of ['pointerdown', 'pointerup', 'click']) {
        touched?.dispatchEvent(new PointerEvent(type, touch));
      }
      resolve();
    };
    addEventListener('click', (first) => setTimeout(touchAgain, wait, first), { capture: true, once: true });
    return { isOver: promise };
  }, gap);
  await control.tap();
  await second.evaluate(({ isOver }) => isOver);
}
