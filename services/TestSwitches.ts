import type { IncomingHttpHeaders } from 'node:http';
import type { ServiceRequest } from './Router';

/** How matching requests are answered, until the rule is used up or removed. */
export interface AnswerRule {
  method?: string;
  /** The beginning of the path. By default all paths match. */
  path?: string;
  /** The number of requests for which the rule applies. By default it applies to all. */
  times?: number;
  /** Answers with this status and `body` instead of calling the service. */
  status?: number;
  body?: unknown;
  /** Sent as it is instead of `body`, such as a truncated answer or the page of a gateway. */
  text?: string;
  /** Changes what the service gives, for example leaves out what it may leave out. */
  edit?: (body: never) => unknown;
  /** Milliseconds by which the answer is delayed. The service handles the request at once. */
  delay?: number;
  /** The answer waits for this promise. The service handles the request at once. */
  until?: Promise<void>;
  /** Closes the connection before the service handles the request, or after it, so that only the answer is lost. */
  hangUp?: 'before' | 'after';
}

export interface ArrivedRequest {
  method: string;
  /** The path with the query. */
  url: string;
  headers: IncomingHttpHeaders;
  body: unknown;
  /** Absent if the connection was closed before the service handled the request. */
  status?: number;
  /** Whether the answer was sent completely. */
  answered: boolean;
}

/** With these, a test makes the services fail, slow or unreachable, and sees the requests that have arrived. */
export class TestSwitches {
  arrived: ArrivedRequest[] = [];
  private rules: AnswerRule[] = [];
  private readonly resetListeners: (() => void)[] = [];

  answerWith(rule: AnswerRule): void {
    this.rules.push({ ...rule });
  }

  /** Holds back the answers until the returned function is called. */
  holdAnswers(rule: AnswerRule): () => void {
    let release = () => {};
    this.answerWith({ ...rule, until: new Promise((resolve) => (release = resolve)) });
    return release;
  }

  /** Removes all rules. */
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

  /** For services, which have to delete their data at a reset. */
  onReset(listener: () => void): void {
    this.resetListeners.push(listener);
  }

  reset(): void {
    this.arrived = [];
    this.answerNormally();
    for (const listener of this.resetListeners) listener();
  }
}
