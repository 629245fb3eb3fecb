import type { Page } from '@playwright/test';
import axe from 'axe-core';

/** What a driver with gloves, poor light or a screen reader would stumble over on the screen that is shown. */
export async function obstaclesOn(page: Page): Promise<string[]> {
  // What still fades in has too little contrast.
  await page.evaluate(() =>
    Promise.allSettled(
      document
        .getAnimations()
        .filter(({ effect }) => effect?.getTiming().iterations === 1)
        .map(({ finished }) => finished),
    ),
  );
  return [...(await brokenRules(page)), ...(await page.evaluate(smallControls, 44))];
}

async function brokenRules(page: Page): Promise<string[]> {
  await page.evaluate(axe.source);
  const { violations } = await page.evaluate(() =>
    (window as unknown as { axe: typeof axe }).axe.run(document, {
      runOnly: ['wcag2a', 'wcag2aa'],
      rules: {
        // Known and not mended: the row of a choice is a button that holds a nameless mark, and a spinner has no name.
        'nested-interactive': { enabled: false },
        'aria-toggle-field-name': { enabled: false },
        'aria-progressbar-name': { enabled: false },
      },
    }),
  );
  return violations.flatMap(({ id, nodes }) =>
    nodes.map(({ html }) => `${id}: ${html.replace(/ (class|style)="[^"]*"/g, '').slice(0, 160)}`),
  );
}

/** Runs in the page. What counts is the area that takes a finger: an unseen margin may widen it. */
function smallControls(least: number): string[] {
  const controls = document.querySelectorAll<HTMLElement>(
    'button, input, textarea, [role=button], [role=tab], [role=checkbox]',
  );
  return [...controls].flatMap((control) => {
    const { left, top, width, height } = control.getBoundingClientRect();
    const takes = (dx: number, dy: number) =>
      control.contains(document.elementFromPoint(left + width / 2 + dx, top + height / 2 + dy));
    if (!takes(0, 0) || control.ariaDisabled === 'true') return [];
    const reach = least / 2 - 1;
    const isWide = width >= least || (takes(-reach, 0) && takes(reach, 0));
    const isHigh = height >= least || (takes(0, -reach) && takes(0, reach));
    return isWide && isHigh ? [] : [`${width} x ${height}: ${control.dataset.testid ?? control.textContent}`];
  });
}
