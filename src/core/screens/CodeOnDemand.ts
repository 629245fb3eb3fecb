import { useSyncExternalStore } from 'react';
import { loadPatiently } from '@/core/utils/loadPatiently';

/** A part of the app whose code is loaded when it is first wanted, once. */
export class CodeOnDemand<Module> {
  module?: Module;
  private loading?: Promise<void>;
  private readonly listeners = new Set<() => void>();

  constructor(private readonly getModule: () => Promise<Module>) {}

  load(): Promise<void> {
    this.loading ??= loadPatiently(this.getModule).then((module) => {
      this.module = module;
      for (const listener of [...this.listeners]) listener();
    });
    return this.loading;
  }

  /** Calls the listener when the code is there, whoever has it loaded. */
  subscribe = (listener: () => void): (() => void) => {
    this.listeners.add(listener);
    return () => this.listeners.delete(listener);
  };
}

/**
 * The module once it is loaded. Whoever waits for the same one is drawn at the same moment, and at once: React's own
 * waiting would show what takes a moment only after 300 ms.
 */
export function useModule<Module>(code: CodeOnDemand<Module>): Module | undefined {
  return useSyncExternalStore(code.subscribe, () => code.module);
}
