import type { IncomingHttpHeaders } from 'node:http';
import type { ServiceRequest } from './Router';

/** How matching requests are answered until the rule is used up or taken away. */
export interface AnswerRule {
  method?: string;
  /** The beginning of the path; every path when it is not given. */
  path?: string;
  /** How many requests it holds for; without it, all that follow. */
  times?: number;
  /** Answers with this status and `body`, in place of what the service would do. */
  status?: number;
  body?: unknown;
  /** Sent in place of a body, as it is: a cut one, or the page of a gateway. */
  text?: string;
  /** Milliseconds by which the answer comes late. The request itself is taken at once. */
  delay?: number;
  /** The answer waits for this. The request itself is taken at once. */
  until?: Promise<void>;
  /** Breaks the connection off: before the request is taken, or after it, so that only its answer is lost. */
  hangUp?: 'before' | 'after';
}

export interface ArrivedRequest {
  method: string;
  /** With the query. */
  url: string;
  headers: IncomingHttpHeaders;
  body: unknown;
  /** Absent when the connection was broken off before the request was taken. */
  status?: number;
  /** Whether the whole answer has left. */
  answered: boolean;
}

/** What a test turns to make the services fail, be slow or be gone, and where it sees what they got. */
export class TestSwitches {
  arrived: ArrivedRequest[] = [];
  private rules: AnswerRule[] = [];
  private readonly resetListeners: (() => void)[] = [];

  answerWith(rule: AnswerRule): void {
    this.rules.push({ ...rule });
  }

  /** Keeps the answers back until the returned function is called, however slow the machine is. */
  holdAnswers(rule: AnswerRule): () => void {
    let release = () => {};
    this.answerWith({ ...rule, until: new Promise((resolve) => (release = resolve)) });
    return release;
  }

  /** Answers as the services themselves do again. */
  answerNormally(): void {
    this.rules = [];
  }

  ruleFor(request: Pick<ServiceRequest, 'method' | 'path'>): AnswerRule | undefined {
    const rule = this.rules.find(
      ({ method, path, times }) =>
        times !== 0 && (!method || method === request.method) && request.path.startsWith(path ?? '/'),
    );
    if (rule?.times) rule.times -= 1;
    return rule;
  }

  /** What a service keeps in memory is forgotten here. */
  onReset(listener: () => void): void {
    this.resetListeners.push(listener);
  }

  reset(): void {
    this.arrived = [];
    this.answerNormally();
    for (const listener of this.resetListeners) listener();
  }
}
