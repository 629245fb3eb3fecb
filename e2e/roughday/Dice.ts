/** Pseudo-random numbers. The same seed gives the same sequence. */
export class Dice {
  constructor(private state: number) {}

  /** An integer, including both limits. */
  between(lowest: number, highest: number): number {
    this.state = (Math.imul(this.state, 1_664_525) + 1_013_904_223) >>> 0;
    return lowest + Math.floor((this.state / 2 ** 32) * (highest - lowest + 1));
  }

  pick<Item>(items: readonly Item[]): Item {
    return items[this.between(0, items.length - 1)]!;
  }

  shuffle<Item>(items: readonly Item[]): Item[] {
    const left = [...items];
    return items.flatMap(() => left.splice(this.between(0, left.length - 1), 1));
  }
}
