/*
 * Checks how a text is split around search hits, with the search word taken literally or as an
 * expression.
 */
import { expect, it } from 'vitest';
import { searchRuns } from './searchRuns';

/**
 * Writes the runs on one line, hits in brackets and a bar between runs, so that "Dock 7" with a
 * hit reads "[Dock]| 7".
 */
const marked = (text: string, word?: string, autoEscape?: boolean) =>
  searchRuns(text, word, autoEscape)
    .map((run) => (run.isHit ? `[${run.text}]` : run.text))
    .join('|');

// Unescaped, the dot in "3.5" stands for any character and also finds "345". "(" is no valid
// expression and is searched literally. "x*" matches only empty places here, so the text stays in
// one piece.
it.each([
  ['Dock 7, dock 8', 'DOCK', true, '[Dock]| 7, |[dock]| 8'],
  ['Gate 3.5 or 345', '3.5', true, 'Gate |[3.5]| or 345'],
  ['Gate 3.5 or 345', '3.5', false, 'Gate |[3.5]| or |[345]'],
  ['Dock (7)', '(', false, 'Dock |[(]|7)'],
  ['Dock 7', '', true, 'Dock 7'],
  ['Dock 7', 'x*', false, 'Dock 7'],
])('marks in "%s" what "%s" finds', (text, word, autoEscape, expected) => {
  expect(marked(text, word, autoEscape)).toBe(expected);
});
