import type { UnknownAction } from 'redux';

export type QuestionPathState = Record<string, unknown>;

export const questionPathStartState: QuestionPathState = {};

export function questionPathReducer(
  state: QuestionPathState | undefined = questionPathStartState,
  _action: UnknownAction,
): QuestionPathState {
  return state;
}
