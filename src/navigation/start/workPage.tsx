import { useEffect } from 'react';
import type { Page } from '@/core/pages/pageRegistry';
import { useModule } from '@/core/screens/CodeOnDemand';
import { workOnDemand } from './workOnDemand';

type Work = NonNullable<typeof workOnDemand.module>;
type WorkPageName = { [Name in keyof Work]: Work[Name] extends Page ? Name : never }[keyof Work];

/** A page whose code is loaded with that for a driver at work. */
export function workPage(name: WorkPageName): () => Page {
  // biome-ignore lint/correctness/noComponentHookFactories: called once for each page, when the app starts
  const WorkPage: Page = (props) => {
    const Shown: Page | undefined = useModule(workOnDemand)?.[name];
    useEffect(() => void workOnDemand.load(), []);
    return Shown && <Shown {...props} />;
  };
  return () => WorkPage;
}
