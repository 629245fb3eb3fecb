const pauseAfterFailure = 1000;

/** A part of the app whose code is loaded when it is first wanted, once. */
export class CodeOnDemand<Module> {
  module?: Module;
  private loading?: Promise<void>;
  private readonly listeners = new Set<() => void>();

  constructor(private readonly getModule: () => Promise<Module>) {}

  load(): Promise<void> {
    this.loading ??= this.loadPatiently();
    return this.loading;
  }

  /** Calls the listener when the code is there, whoever has it loaded. */
  subscribe = (listener: () => void): (() => void) => {
    this.listeners.add(listener);
    return () => this.listeners.delete(listener);
  };

  /** A browser without network gets the code as soon as the network is back. */
  private async loadPatiently(): Promise<void> {
    while (!this.module) {
      try {
        this.module = await this.getModule();
      } catch {
        await new Promise((resolve) => setTimeout(resolve, pauseAfterFailure));
      }
    }
    for (const listener of [...this.listeners]) listener();
  }
}
