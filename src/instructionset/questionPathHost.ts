import type { AppThunk } from '../core/store/AppStore';

/**
 * What the arrival of an instruction set needs of those who work with it. They build on the stored set, so they name
 * themselves here in place of being imported.
 */
export interface QuestionPathHost {
  /** Forgets every running question path and everything read from the stored set. */
  stop(): void;
  start(): void;
  /** Shows the actions of the stored set. */
  loadActions(): AppThunk<Promise<void>>;
}

let host: QuestionPathHost = { stop() {}, start() {}, loadActions: () => async () => undefined };

export function setQuestionPathHost(newHost: QuestionPathHost): void {
  host = newHost;
}

export const questionPathHost = (): QuestionPathHost => host;
