import type { Page } from '@playwright/test';
import axe from 'axe-core';

/**
 * The problems that a driver with gloves, in poor light or with a screen reader would have on the current screen.
 * `shortened` matches texts that may end in an ellipsis, such as the preview of a message.
 */
export async function obstaclesOn(page: Page, shortened?: RegExp): Promise<string[]> {
  // An element that is still fading in has too little contrast.
  await page.evaluate(() =>
    Promise.allSettled(
      document
        .getAnimations()
        .filter(({ effect }) => effect?.getTiming().iterations === 1)
        .map(({ finished }) => finished),
    ),
  );
  const unreadable = (await page.evaluate(unreadableTexts)).filter(({ text }) => !shortened?.test(text));
  return [
    ...(await brokenRules(page)),
    ...(await page.evaluate(smallControls, 44)),
    ...unreadable.map(({ text, how }) => `${how}: ${text}`),
  ];
}

async function brokenRules(page: Page): Promise<string[]> {
  if (!(await page.evaluate(() => 'axe' in window))) await page.evaluate(axe.source);
  return page.evaluate(async () => {
    const { violations } = await (window as unknown as { axe: typeof axe }).axe.run(document, {
      runOnly: ['wcag2a', 'wcag2aa', 'wcag21a', 'wcag21aa'],
      resultTypes: ['violations'],
      elementRef: true,
    });
    return violations.flatMap(({ id, nodes }) =>
      nodes
        // The name below a pin is rendered four times for its shadows, but read aloud once.
        .filter(
          ({ element }) =>
            !(id === 'label-content-name-mismatch' && element?.closest('[data-testid=mapview]')),
        )
        // A number and the text below it are read aloud with a blank between them. The other two have fixed names.
        .filter(
          ({ element }) =>
            !(
              id === 'label-content-name-mismatch' &&
              element?.matches(
                '[data-testid^=bottomNavigation], [data-testid^=LegListItem-], [data-testid=scrollDownButton]',
              )
            ),
        )
        .map(({ html, any }) => {
          const element = html.replace(/ (class|style)="[^"]*"/g, '').slice(0, 160);
          return `${id}: ${element} ${any[0]?.message ?? ''}`;
        }),
    );
  });
}

/** Runs in the page. Measures the area that can be touched, which can be larger than the visible control. */
function smallControls(least: number): string[] {
  const roles = ['button', 'link', 'checkbox', 'radio', 'switch', 'tab', 'menuitem', 'slider'];
  const controls = document.querySelectorAll<HTMLElement>(
    `button, input, textarea, select, ${roles.map((role) => `[role=${role}]`)}`,
  );

  /**
   * Scrolls to the control for the check, because the edge of a list or a floating button may cover it now. At the end
   * of a list, it cannot come to the middle.
   */
  function holdsOnceScrolledTo(control: HTMLElement, holds: () => boolean): boolean {
    const places = new Map<Element, [number, number]>();
    for (let parent = control.parentElement; parent; parent = parent.parentElement)
      places.set(parent, [parent.scrollLeft, parent.scrollTop]);
    control.style.scrollMargin = `${least}px`;
    const result = (['center', 'start', 'end'] as const).some((block) => {
      control.scrollIntoView({ block });
      return holds();
    });
    control.style.scrollMargin = '';
    for (const [parent, place] of places) [parent.scrollLeft, parent.scrollTop] = place;
    return result;
  }

  return [...controls].flatMap((control) => {
    const { width, height } = control.getBoundingClientRect();
    const takes = (dx: number, dy: number) => {
      const { left, top } = control.getBoundingClientRect();
      return control.contains(document.elementFromPoint(left + width / 2 + dx, top + height / 2 + dy));
    };
    // A link within a sentence is as high as its line.
    const isInSentence = getComputedStyle(control).display === 'inline';
    if (!takes(0, 0) || control.ariaDisabled === 'true' || isInSentence) return [];
    const reach = least / 2 - 1;
    const isLarge = () =>
      (Math.round(width) >= least || (takes(-reach, 0) && takes(reach, 0))) &&
      (Math.round(height) >= least || (takes(0, -reach) && takes(0, reach)));
    return isLarge() || holdsOnceScrolledTo(control, isLarge)
      ? []
      : [`${width} x ${height}: ${control.dataset.testid ?? control.textContent}`];
  });
}

/** Runs in the page. Finds texts that a driver cannot read. Texts that can be scrolled into view are fine. */
function unreadableTexts(): { text: string; how: string }[] {
  const range = document.createRange();

  function rangeOf(words: Text, index: number, word: string): Range {
    range.setStart(words, index);
    range.setEnd(words, index + word.length);
    return range;
  }

  function howCut(words: Text, holder: Element): string | undefined {
    // Each word separately, because the blank at the end of a line extends beyond its edge.
    const boxes = [...words.data.matchAll(/\S+/g)].map(({ index, 0: word }) =>
      rangeOf(words, index, word).getBoundingClientRect(),
    );
    const sides = (side: 'left' | 'right' | 'top' | 'bottom') => boxes.map((each) => each[side]);
    const box = {
      left: Math.min(...sides('left')),
      right: Math.max(...sides('right')),
      top: Math.min(...sides('top')),
      bottom: Math.max(...sides('bottom')),
    };
    if (box.left === box.right || box.right <= 0 || box.left >= innerWidth) return undefined;
    let [scrollsAcross, scrollsDown] = [false, false];
    for (let parent: Element | null = holder; parent; parent = parent.parentElement) {
      const { overflowX, overflowY } = getComputedStyle(parent);
      const frame = parent.getBoundingClientRect();
      scrollsAcross ||= /auto|scroll/.test(overflowX);
      scrollsDown ||= /auto|scroll/.test(overflowY);
      const isWider = box.left < frame.left - 1 || box.right > frame.right + 1;
      // The box of a line is higher than its letters.
      const isHigher = box.top < frame.top - 5 || box.bottom > frame.bottom + 5;
      if (isWider && !scrollsAcross && overflowX !== 'visible') return 'cut at the side';
      if (isHigher && !scrollsDown && overflowY !== 'visible') return 'cut above or below';
    }
    if (!scrollsAcross && (box.left < -1 || box.right > innerWidth + 1)) return 'over the edge';
    const isBroken = [...words.data.matchAll(/\p{L}{4,}/gu)].some(({ index, 0: word }) => {
      return (
        new Set([...rangeOf(words, index, word).getClientRects()].map(({ top }) => Math.round(top))).size > 1
      );
    });
    return isBroken ? 'broken within a word' : undefined;
  }

  const unreadable = [];
  const walker = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT);
  while (walker.nextNode()) {
    const words = walker.currentNode as Text;
    const [text, holder] = [words.data.trim(), words.parentElement];
    if (!text || !holder?.checkVisibility({ opacityProperty: true, visibilityProperty: true })) continue;
    // The edge of a map can cut off everything on it.
    if (holder.closest('[aria-hidden=true], [inert], .maplibregl-map')) continue;
    const isTiny = Number.parseFloat(getComputedStyle(holder).fontSize) < 12;
    const how = isTiny ? 'in tiny letters' : howCut(words, holder);
    if (how) unreadable.push({ text, how });
  }
  return unreadable;
}
