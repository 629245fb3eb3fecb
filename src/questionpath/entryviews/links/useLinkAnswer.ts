import { LinkClickedData, SelectMethodType } from 'questionpath';
import { useEffect, useEffectEvent } from 'react';
import type { PlanningHyperLink, PlanningShare } from '@/planningstore/planningLinks';
import type { AnswerCallback } from '@/questionpath/workflowTypes';

interface LinkAnswerInputs {
  method: SelectMethodType;
  /** The names of what the question offers; absent until they are known. */
  offered: readonly string[] | undefined;
  done: readonly (PlanningHyperLink | PlanningShare)[];
  doneNames: readonly string[];
  /** What the driver has tried to open in vain. In a dead spot, or without the other app, he could never go on. */
  failedNames: readonly string[];
  title: string | undefined;
  onChange: AnswerCallback;
}

/** Answers the question as soon as the driver has opened enough, and anew with everything that he opens then. */
export function useLinkAnswer({
  method,
  offered,
  done,
  doneNames,
  failedNames,
  title = '',
  onChange,
}: LinkAnswerInputs): void {
  const answer = useEffectEvent(() => {
    const openable = offered?.filter((name) => !failedNames.includes(name));
    if (!isSelectMethodMet(method, openable, doneNames)) return;
    // The records themselves, and the same list as long as nothing is added: answers are compared by that.
    onChange(new LinkClickedData(done as unknown as string[], title, false));
  });
  const isKnown = offered !== undefined;
  // biome-ignore lint/correctness/useExhaustiveDependencies: judged when something was loaded, opened or tried
  useEffect(() => answer(), [isKnown, done, failedNames]);
}

/**
 * Whether the driver has opened as much as the question wants. Where nothing is offered, nothing is wanted; as long as
 * it is unknown what is offered, that cannot be said.
 */
export function isSelectMethodMet(
  method: SelectMethodType,
  offered: readonly string[] | undefined,
  done: readonly string[],
): boolean {
  if (method === SelectMethodType.Optional) return true;
  if (!offered) return false;
  if (offered.length === 0) return true;
  if (method === SelectMethodType.MandatoryAtLeastOne) return done.length > 0;
  return offered.every((name) => done.includes(name));
}
