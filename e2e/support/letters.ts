import type { Page } from '@playwright/test';

/**
 * Plays the text size that a driver has chosen on his phone, which React Native for the web does not know. A text with
 * a limit grows no further than on a phone.
 */
export const enlargeLetters = (page: Page, size: number) => page.evaluate(enlarge, size);

interface Component {
  type: unknown;
  memoizedProps: { maxFontSizeMultiplier?: number } | null;
  return: Component | null;
}

/** Runs in the page. */
function enlarge(size: number): void {
  const page = window as { enlarging?: MutationObserver };
  page.enlarging?.disconnect();

  /** Looks for a limit in the components between this element and the one around it. */
  function scaleOf(element: Element): number {
    const key = Object.keys(element).find((name) => name.startsWith('__reactFiber$')) ?? '';
    let component = (element as unknown as Record<string, Component>)[key]?.return;
    for (; component && typeof component.type !== 'string'; component = component.return) {
      const limit = component.memoizedProps?.maxFontSizeMultiplier;
      if (limit) return Math.min(size, limit);
    }
    return size;
  }

  function enlargeAll(): void {
    const texts = [...document.querySelectorAll<HTMLElement>('body *')].filter(({ childNodes }) =>
      [...childNodes].some((child) => child instanceof Text),
    );
    // All are measured at their own size first, since some take theirs from the text around them.
    for (const text of texts) text.removeAttribute('data-enlarged');
    const sizes = texts.map((text) => {
      const { fontSize, lineHeight } = getComputedStyle(text);
      return [fontSize, lineHeight].map((length) => `${Number.parseFloat(length) * scaleOf(text)}px`);
    });
    for (const [index, text] of texts.entries()) {
      const [letters = '', line = ''] = sizes[index] ?? [];
      text.style.setProperty('--letters', letters);
      text.style.setProperty('--line', line);
      text.setAttribute('data-enlarged', '');
    }
    observer.takeRecords();
  }

  const sheet = new CSSStyleSheet();
  sheet.replaceSync(
    '[data-enlarged] { font-size: var(--letters) !important; line-height: var(--line) !important }',
  );
  document.adoptedStyleSheets = [sheet];
  const observer = new MutationObserver(enlargeAll);
  page.enlarging = observer;
  observer.observe(document, { subtree: true, childList: true, attributeFilter: ['class', 'style'] });
  enlargeAll();
}
