/*
 * Holds the problems that a choice offers, each an option with a text field to comment on it. The
 * map is filled through addProblem after construction; an answer's index leads straight to its
 * problem, while an id needs a search.
 */
import type { Choice } from '../entries/Choice';
import type { ShowTableContentsEntry } from '../entries/ShowTableContentsEntry';
import type { PlanningLevelType } from '../enumerations/instructionSetFormat';
import { CommentedFormItem } from './ChoiceDetailFormItem';
import { FormFeatureType, QuestionPathForm } from './QuestionPathForm';

export class ProblemForm extends QuestionPathForm {
  /** By the index of the option. */
  problems = new Map<number, Problem>();

  constructor(
    stc: ShowTableContentsEntry,
    public problemChoice: Choice,
  ) {
    super(stc, problemChoice, FormFeatureType.Problem);
  }

  addProblem(problem: Problem): void {
    this.problems.set(problem.index, problem);
  }

  getProblem(index: number): Problem | undefined {
    return this.problems.get(index);
  }

  getProblems(): Problem[] {
    return [...this.problems.values()];
  }

  /**
   * For an undefined level, or one that is not trip, place, job or product, the list is empty
   * rather than complete.
   */
  getPlanningLevelItems(planningLevel: PlanningLevelType | undefined): Problem[] {
    return this.filterPlanningLevelItems(this.getProblems(), planningLevel);
  }

  getSingleItem(id: number): Problem | undefined {
    // An option without an id is never found here, but getProblem still reaches it by index.
    return this.getProblems().find((problem) => problem.id === id);
  }
}

export class Problem extends CommentedFormItem<ProblemForm> {}
