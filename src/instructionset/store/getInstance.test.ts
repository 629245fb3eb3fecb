/*
 * Checks that callers who share a holder share one run of the factory, its failure as well as its
 * result. Each test makes its own holder, because the holder keeps its state between calls.
 */
import { describe, expect, it, vi } from 'vitest';
import { getInstance, getInstanceStore } from './getInstance';

describe('getInstance', () => {
  it('makes the object once, for the first caller and for those who wait', async () => {
    const holder = getInstanceStore<{ name: string }>();
    const made = { name: 'store' };
    const factory = vi.fn(async () => made);
    const order: number[] = [];
    // The second call comes before the factory's promise settles, so it raises `count` from 1 to 2
    // and only queues its handlers.
    const callers = [1, 2].map((caller) =>
      getInstance(holder, factory).then((instance) => {
        order.push(caller);
        return instance;
      }),
    );
    expect(await Promise.all(callers)).toEqual([made, made]);
    expect(order).toEqual([1, 2]);
    expect(await getInstance(holder, factory)).toBe(made);
    expect(factory).toHaveBeenCalledOnce();
  });

  it('tells everybody of a failure and lets the next caller try again', async () => {
    const holder = getInstanceStore<string>();
    const failing = async () => {
      throw new Error('no room');
    };
    const outcomes = await Promise.allSettled([getInstance(holder, failing), getInstance(holder, failing)]);
    expect(outcomes.map(({ status }) => status)).toEqual(['rejected', 'rejected']);
    // The failure set `count` back to 0, so this caller is the first again and its own factory
    // runs.
    expect(await getInstance(holder, async () => 'open')).toBe('open');
  });
});
