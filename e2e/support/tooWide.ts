import type { Page } from '@playwright/test';

/** The texts of elements that extend beyond the sides of the page. */
export const tooWide = (page: Page) =>
  page.evaluate(() =>
    [...document.querySelectorAll('body *:not([aria-hidden] *)')].flatMap((element) => {
      const { left, right, height } = element.getBoundingClientRect();
      return height > 0 && (left < -1 || right > innerWidth + 1) ? element.textContent : [];
    }),
  );
