import type { Page } from '@playwright/test';

/** What sticks out of the page at its sides. */
export const tooWide = (page: Page) =>
  page.evaluate(() =>
    [...document.querySelectorAll('body *:not([aria-hidden] *)')].flatMap((element) => {
      const { left, right, height } = element.getBoundingClientRect();
      return height > 0 && (left < -1 || right > innerWidth + 1) ? element.textContent : [];
    }),
  );
