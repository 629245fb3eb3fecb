const allTrips = '';

/**
 * Questions and events about trips, in their order. Answers can come in another one, and whoever was asked later knows
 * more.
 */
class LastWords {
  private count = 0;
  /** The number of the last word on each trip, and on all of them. */
  private readonly words = new Map<string, number>();

  /** Numbers a question. */
  ask(): number {
    this.count += 1;
    return this.count;
  }

  /** What was asked before knows nothing of this. */
  outdate(legId = allTrips): void {
    this.take(this.ask(), legId);
  }

  take(question: number, legId = allTrips): void {
    if (legId === allTrips) this.words.clear();
    this.words.set(legId, question);
  }

  /** Whether a later word has said all that this answer says. */
  isOld(question = Number.POSITIVE_INFINITY, legId = allTrips): boolean {
    const ofAll = this.words.get(allTrips) ?? 0;
    return question < Math.max(ofAll, this.words.get(legId) ?? 0);
  }

  /** Whether a later word on a single trip makes this answer about many of them wrong. */
  isWrong(question: number): boolean {
    return Math.max(0, ...this.words.values()) > question;
  }
}

export const lastWords = new LastWords();
