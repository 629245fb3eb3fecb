const allTrips = '';

/**
 * Numbers the requests and events about trips. Answers can come in another order, and the answer to a later request is
 * the newer one.
 */
class LastWords {
  private count = 0;
  /** The number of the latest word on each trip, and on all trips. */
  private readonly words = new Map<string, number>();

  /** The number of a new request. */
  ask(): number {
    this.count += 1;
    return this.count;
  }

  /** Makes all answers to earlier requests count as old, for one trip or all. */
  outdate(legId = allTrips): void {
    this.take(this.ask(), legId);
  }

  take(question: number, legId = allTrips): void {
    if (legId === allTrips) this.words.clear();
    this.words.set(legId, question);
  }

  /** Whether a later word has already told all of this answer. */
  isOld(question = Number.POSITIVE_INFINITY, legId = allTrips): boolean {
    const ofAll = this.words.get(allTrips) ?? 0;
    return question < Math.max(ofAll, this.words.get(legId) ?? 0);
  }

  /** Whether a later word on a single trip contradicts this answer about several trips. */
  isWrong(question: number): boolean {
    return Math.max(0, ...this.words.values()) > question;
  }
}

export const lastWords = new LastWords();
