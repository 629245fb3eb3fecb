/*
 * Checks that EntryFactory and the visitor operations stay in step: each instruction type gives
 * the expected entry or none, and each entry leads to one operation and its async twin.
 */
import { describe, expect, it, vi } from 'vitest';
import { InstructionType } from '../enumerations/instructionSetFormat';
import type { Entry } from './Entry';
import { EntryFactory } from './EntryFactory';
import { type EntryVisitor, type EntryVisitorAsync, IdleEntryVisitor } from './EntryVisitor';

/**
 * In the order of the enumeration, because toEqual compares the lists item by item.
 */
const withoutEntry = [
  InstructionType.Unknown,
  InstructionType.LoadQuestionPath,
  InstructionType.LoadActivity,
  InstructionType.LoadRegistration,
];
/**
 * A numeric enum object also maps numbers back to names, so the names are filtered out.
 */
const types = Object.values(InstructionType).filter((type) => typeof type === 'number') as InstructionType[];

/**
 * Class methods are not enumerable, so Object.keys would find none.
 */
const operations = Object.getOwnPropertyNames(IdleEntryVisitor.prototype).filter(
  (name) => name !== 'constructor',
);

/** Named after the class of the entry, or after one that it extends. */
function operationFor(entryClass: { name: string }): string {
  const operation = `visit${entryClass.name}`.replace('visitInfoMessageEntry', 'visitInfoMessage');
  // The prototype of a class is the class it extends. If no ancestor matches, the climb ends in a
  // TypeError.
  return operations.includes(operation) ? operation : operationFor(Object.getPrototypeOf(entryClass));
}

/** Answers every visit with the name of the operation that was called. */
function visitorThatNames(visited: (operation: string, entry: Entry) => unknown) {
  return new Proxy({}, { get: (_, name) => (entry: Entry) => visited(String(name), entry) });
}

describe('EntryFactory', () => {
  it('creates an entry of its own kind for every instruction but the ones that are no question', () => {
    const entries = types.map((type) => EntryFactory.createEntry(type, 12));

    expect(types.filter((_, index) => !entries[index])).toEqual(withoutEntry);
    for (const [index, entry] of entries.entries()) {
      if (entry) expect(entry).toMatchObject({ instructionType: types[index], id: 12 });
    }
    expect(EntryFactory.createEntry(999 as InstructionType, 12)).toBeUndefined();
  });

  it('leads each entry to the one visit that is named after its class', () => {
    const visits = new Set<string>();
    for (const type of types) {
      const entry = EntryFactory.createEntry(type, 1);
      if (!entry) continue;
      const operation = operationFor(entry.constructor);
      visits.add(operation);
      const promise = Promise.resolve();
      // One shared promise, so that toBe below proves that acceptAsync returns the visitor's own
      // promise.
      const visited = vi.fn((_operation: string, _entry: Entry) => promise);

      entry.accept(visitorThatNames(visited) as EntryVisitor);
      const result = entry.acceptAsync(visitorThatNames(visited) as EntryVisitorAsync);

      expect(visited.mock.calls).toEqual([
        [operation, entry],
        [`${operation}Async`, entry],
      ]);
      expect(result).toBe(promise);
    }
    // Fails when an operation exists that no entry reaches.
    expect([...visits].sort()).toEqual([...operations].sort());
  });
});
