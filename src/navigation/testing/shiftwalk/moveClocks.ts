import { vi } from 'vitest';

/** Puts the clocks of phone and services forward by the milliseconds that `passed` gives, until `setClocksBack`. */
export function moveClocks(passed: () => number): void {
  const { now } = Date;
  vi.spyOn(Date, 'now').mockImplementation(() => now() + passed());
  const construct = (date: DateConstructor, parts: unknown[]) =>
    Reflect.construct(date, parts.length > 0 ? parts : [Date.now()]);
  vi.stubGlobal('Date', new Proxy(Date, { construct }));
}

export function setClocksBack(): void {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
}
