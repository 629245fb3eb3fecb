/** Each request carries its own number in this header. */
export const requestNumber = 'x-request-number';

/**
 * The connection between a phone and its office. It can break, hold answers back, and deliver them in another order.
 */
export class Line {
  /** The number of requests that still have no outcome. */
  busy = 0;
  /**
   * The paths of the requests whose answer the phone has not read to its end, because the network went or it had given
   * up, by the number of the request.
   */
  readonly lostAnswers = new Map<string, string>();
  /** The numbers of answers that a process has read right before its end. It may have kept no note of them. */
  readonly lastAnswers = new Set<string>();
  private lastAnswer = '';
  private process = 0;
  private count = 0;
  private isThere = true;
  private answersToHold = 0;
  private held: { pass: () => void; lose: () => void }[] = [];
  private readonly fetch = globalThis.fetch;

  constructor() {
    globalThis.fetch = (address, options) => this.carry(address, options);
  }

  end(): void {
    globalThis.fetch = this.fetch;
  }

  get isSound(): boolean {
    return this.isThere && this.answersToHold === 0 && this.held.length === 0;
  }

  /** With the network, all that is on its way is lost. */
  setNetwork(isThere: boolean): void {
    this.isThere = isThere;
    if (!isThere) for (const { lose } of this.held.splice(0)) lose();
  }

  /** The app has ended. Whatever is still on its way to it is lost. */
  endProcess(): void {
    this.process += 1;
    this.lastAnswers.add(this.lastAnswer);
    for (const { lose } of this.held.splice(0)) lose();
  }

  /** Holds the next answers about trips back until `release`. */
  holdAnswers(count: number): void {
    this.answersToHold = count;
  }

  release(inWhichOrder: <Item>(items: readonly Item[]) => Item[]): void {
    this.answersToHold = 0;
    for (const { pass } of inWhichOrder(this.held.splice(0))) pass();
  }

  private async carry(address: RequestInfo | URL, options?: RequestInit): Promise<Response> {
    this.busy += 1;
    const number = String(++this.count);
    const { process } = this;
    const headers = new Headers(options?.headers);
    headers.set(requestNumber, number);
    try {
      if (!this.isThere) throw new TypeError('There is no network');
      this.lostAnswers.set(number, new URL(String(address)).pathname);
      const answer = await this.fetch(address, { ...options, headers });
      const isAboutTrips = options?.method === 'GET' && /\/legs\b/.test(String(address));
      if (isAboutTrips && this.answersToHold > 0) {
        this.answersToHold -= 1;
        await this.hold(options?.signal);
      }
      if (!this.isThere) throw new TypeError('The network went');
      const read = answer.text.bind(answer);
      answer.text = async () => {
        const text = await read();
        if (process === this.process) this.lostAnswers.delete(number);
        if (options?.method !== 'GET') this.lastAnswer = number;
        return text;
      };
      return answer;
    } finally {
      this.busy -= 1;
    }
  }

  private async hold(signal?: AbortSignal | null): Promise<void> {
    this.busy -= 1;
    try {
      await new Promise<void>((pass, lose) => {
        const answer = { pass, lose: () => lose(new TypeError('The network went')) };
        this.held.push(answer);
        signal?.addEventListener('abort', () => {
          this.held = this.held.filter((one) => one !== answer);
          answer.lose();
        });
      });
    } finally {
      this.busy += 1;
    }
  }
}
