export interface SearchRun {
  text: string;
  isHit: boolean;
}

/** Splits a text into the search results and the text between them. Joined, the parts are the original text. */
export function searchRuns(text: string, searchWord = '', autoEscape = true): SearchRun[] {
  const runs: SearchRun[] = [];
  let position = 0;
  const add = (end: number, isHit: boolean) => {
    if (end > position) runs.push({ text: text.slice(position, end), isHit });
    position = end;
  };
  for (const match of searchWord ? text.matchAll(toPattern(searchWord, autoEscape)) : []) {
    // An expression such as "x*" matches an empty text everywhere.
    if (match[0] === '') continue;
    add(match.index, false);
    add(match.index + match[0].length, true);
  }
  add(text.length, false);
  return runs;
}

function toPattern(searchWord: string, autoEscape: boolean): RegExp {
  if (!autoEscape) {
    try {
      return new RegExp(searchWord, 'gi');
    } catch {
      // The driver is still typing the expression. "(" alone is invalid.
    }
  }
  return new RegExp(searchWord.replace(/[.*+?^${}()|[\]\\]/g, '\\$&'), 'gi');
}
