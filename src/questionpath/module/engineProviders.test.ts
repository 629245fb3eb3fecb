import { PlanningContextProxy, PlanningLevelType } from 'questionpath';
import { expect, it } from 'vitest';
import type { PlanningQueries } from '@/planningstore/PlanningQueries';
import { PlanningStatus } from '@/planningstore/PlanningStatus';
import { PlanningDataProviderImpl } from './engineProviders';

const { Trip, Place, Job, Product } = PlanningLevelType;
const items = (...ids: number[]) => ids.map((planningId) => ({ planningId }));

const finished = { planningId: 13, externalStatus: PlanningStatus.Finished };

/** Place 1 has two open jobs, place 2 only products of its own, and the query for place 3 fails. */
const planning = {
  getJobsForPlace: async (id: number) => ({ 1: items(11, 12), 2: items(), 4: [...items(11), finished] })[id],
  getProductsForPlace: async (id: number) => ({ 2: items(21) })[id],
  getProductsForJobs: async (jobs: { planningId: number }[]) =>
    jobs.flatMap(({ planningId }) => items(planningId * 10)),
} as unknown as PlanningQueries;

it.each([
  { level: Place, id: 1, jobs: [11, 12], products: [110, 120] },
  { level: Place, id: 2, jobs: [], products: [21] },
  { level: Place, id: 3, jobs: undefined, products: undefined },
  { level: Place, id: 4, jobs: [11], products: [110, 130] },
  { level: Job, id: 11, jobs: [], products: [110] },
  { level: Trip, id: 1, jobs: [], products: [] },
  { level: Product, id: 110, jobs: [], products: [] },
])('offers jobs $jobs and products $products under item $id of level $level', async (item) => {
  const provider = new PlanningDataProviderImpl(planning);
  const context = new PlanningContextProxy(item.id, item.level);
  expect(await provider.getSelectableJobIdsAsync(context)).toEqual(item.jobs);
  expect(await provider.getSelectableProductIdsAsync(context)).toEqual(item.products);
});
