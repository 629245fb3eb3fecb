import { CodeOnDemand } from '@/core/screens/CodeOnDemand';

export const workOnDemand = new CodeOnDemand(async () => {
  const work = await import('../work');
  work.connectFeatures();
  // Screens that are drawn from now on may send requests at once.
  work.startProcess();
  return work;
});
