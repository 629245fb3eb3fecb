import { CodeOnDemand } from '@/core/screens/CodeOnDemand';

export const workOnDemand = new CodeOnDemand(async () => {
  const work = await import('../work');
  work.connectFeatures();
  // Whatever is drawn from now on may send something at once.
  work.startProcess();
  return work;
});
