/** The listeners to one kind of event. */
export class Listeners<Event = void> {
  private readonly all = new Set<(event: Event) => unknown>();

  get size(): number {
    return this.all.size;
  }

  /** Adds a listener and returns the function that removes it. */
  add(listener: (event: Event) => unknown): () => void {
    this.all.add(listener);
    return () => this.all.delete(listener);
  }

  /** Calls all listeners of this moment. Returns their results, for a caller that has to wait for them. */
  tell(event: Event): unknown[] {
    return [...this.all].map((listener) => listener(event));
  }
}
