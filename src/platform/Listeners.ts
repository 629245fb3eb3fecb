/** Everybody who wants to hear of one kind of event. */
export class Listeners<Event = void> {
  private readonly all = new Set<(event: Event) => unknown>();

  get size(): number {
    return this.all.size;
  }

  /** Adds a listener, and gives the function that removes it. */
  add(listener: (event: Event) => unknown): () => void {
    this.all.add(listener);
    return () => this.all.delete(listener);
  }

  /** Tells everybody who listens at this moment. Gives their answers, for a caller that must wait for them. */
  tell(event: Event): unknown[] {
    return [...this.all].map((listener) => listener(event));
  }
}
