import { type EntryData, LinkClickedData, SelectMethodType } from 'questionpath';
import { useEffect, useEffectEvent, useMemo, useState } from 'react';
import type { PlanningHyperLink, PlanningShare } from '@/planningstore/planningLinks';
import type { AnswerCallback } from '@/questionpath/workflowTypes';

interface LinkAnswerInputs {
  method: SelectMethodType;
  /** Undefined until they are loaded. */
  offered: readonly string[] | undefined;
  done: readonly (PlanningHyperLink | PlanningShare)[];
  doneNames: readonly string[];
  /** Links that could not be opened, as in a dead spot. They do not keep the driver from going on. */
  failedNames: readonly string[];
  title: string | undefined;
  onChange: AnswerCallback;
}

/** Answers the question as soon as the driver has opened enough, and again with each link that he opens after that. */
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
    onChange(new LinkClickedData(done as unknown as string[], title, false));
  });
  const isKnown = offered !== undefined;
  // biome-ignore lint/correctness/useExhaustiveDependencies: answers when links were loaded, opened or tried
  useEffect(() => answer(), [isKnown, done, failedNames]);
}

/** What the driver has opened for the question: all that his last answer names, and what he opens now. */
export function useOpened<Item>(
  lastAnswer: EntryData | undefined,
  done: readonly Item[],
  getName: (item: Item) => string,
): readonly Item[] {
  // The state has the links of later questions too.
  const [countBefore] = useState(done.length);
  const { linkNames } = (lastAnswer ?? {}) as { linkNames?: readonly Item[] };
  return useMemo(() => {
    if (!linkNames) return done;
    const names = linkNames.map(getName);
    return [...linkNames, ...done.slice(countBefore).filter((item) => !names.includes(getName(item)))];
  }, [linkNames, done, countBefore, getName]);
}

/**
 * Whether the driver has opened as many links as the question asks for. True when there are none to open, and false
 * while it is unknown whether there are.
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
