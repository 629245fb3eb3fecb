/** Who wants to hear of one kind of event. */
export class Listeners<Event = void> {
  private readonly all = new Set<(event: Event) => unknown>();

  get size(): number {
    return this.all.size;
  }

  /** Gives what takes the listener off again. */
  add(listener: (event: Event) => unknown): () => void {
    this.all.add(listener);
    return () => this.all.delete(listener);
  }

  /** Reaches those who listened when it happened. Gives their answers, for whoever must wait for them. */
  tell(event: Event): unknown[] {
    return [...this.all].map((listener) => listener(event));
  }
}
