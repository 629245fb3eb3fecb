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

  /** Calls the listener when the code is there, no matter who asked for it. */
  subscribe = (listener: () => void): (() => void) => {
    this.listeners.add(listener);
    return () => this.listeners.delete(listener);
  };
}

/**
 * The module once it is loaded. All components that wait for it are drawn together and at once: React's own waiting
 * would show them only after 300 ms.
 */
export function useModule<Module>(code: CodeOnDemand<Module>): Module | undefined {
  return useSyncExternalStore(code.subscribe, () => code.module);
}
