/*
 * Tests that a patch is merged into a deep copy: plain records merge member by member, and other
 * values are replaced whole.
 */
import { expect, it } from 'vitest';
import { applyObjectPatch } from './applyObjectPatch';

/**
 * A function, so that each call builds fresh records to compare a possibly changed one with.
 */
const configuration = () => ({
  driveState: { mode: 'Automatic', delay: 5 },
  user: { timezone: '' },
  list: [1, 2],
});

it('copies deeply: a change of the copy leaves the original alone', () => {
  const original = configuration();
  const copy = applyObjectPatch(original, {});
  expect(copy).toEqual(original);
  // Writes to a nested record, because a shallow copy would still share `driveState` with the
  // original.
  copy.driveState.mode = 'Manual';
  expect(original).toEqual(configuration());
});

it('changes the named field alone', () => {
  expect(applyObjectPatch(configuration(), { driveState: { mode: 'Manual' } })).toEqual({
    ...configuration(),
    driveState: { mode: 'Manual', delay: 5 },
  });
});

it('replaces lists, texts and missing members by what the patch holds', () => {
  expect(applyObjectPatch({ a: 'text', list: [1, 2] }, { a: { b: 1 }, list: [3], c: { d: 2 } })).toEqual({
    a: { b: 1 },
    list: [3],
    c: { d: 2 },
  });
});

it('keeps functions and instances as they are', () => {
  const date = new Date();
  const style = () => 1;
  const copy = applyObjectPatch({ group: { date, style } }, {});
  expect(copy.group.date).toBe(date);
  expect(copy.group.style).toBe(style);
});

it('cannot reach the prototype of all objects', () => {
  // `JSON.parse` makes `__proto__` an own member that `Object.entries` lists. In a literal it
  // would set the prototype instead.
  applyObjectPatch({}, JSON.parse('{"__proto__": {"polluted": true}}'));
  expect(({} as Record<string, unknown>).polluted).toBeUndefined();
});
