import { LinkClickedData, type SelectMethodType } from 'questionpath';
import { useEffect, useEffectEvent } from 'react';
import type { PlanningHyperLink } from '../../../planning/data/PlanningHyperLink';
import type { PlanningShare } from '../../../planning/data/PlanningShare';
import type { AnswerCallback } from '../../workflowTypes';
import { isSelectMethodMet } from './isSelectMethodMet';

interface LinkAnswerInputs {
  method: SelectMethodType;
  /** The names of what the question offers; absent until they are known. */
  offered: readonly string[] | undefined;
  done: readonly (PlanningHyperLink | PlanningShare)[];
  doneNames: readonly string[];
  title: string | undefined;
  onChange: AnswerCallback;
}

/** Answers the question as soon as the driver has opened enough, and anew with everything that he opens then. */
export function useLinkAnswer({
  method,
  offered,
  done,
  doneNames,
  title = '',
  onChange,
}: LinkAnswerInputs): void {
  const answer = useEffectEvent(() => {
    if (!isSelectMethodMet(method, offered, doneNames)) return;
    // The records themselves, and the same list as long as nothing is added: answers are compared by that.
    onChange(new LinkClickedData(done as unknown as string[], title, false));
  });
  const isKnown = offered !== undefined;
  // biome-ignore lint/correctness/useExhaustiveDependencies: judged when something was loaded or opened
  useEffect(() => answer(), [isKnown, done]);
}
