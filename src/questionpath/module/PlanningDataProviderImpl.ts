import { type PlanningContextProxy, type PlanningDataProvider, PlanningLevelType } from 'questionpath';
import type { PlanningQueries } from '@/planningstore/PlanningQueries';

/** The jobs and products under a planning item that the driver can choose from. */
export class PlanningDataProviderImpl implements PlanningDataProvider {
  constructor(private readonly planningProvider: PlanningQueries | undefined) {}

  async getSelectableJobIdsAsync({
    planningId,
    planningLevel,
  }: PlanningContextProxy): Promise<number[] | undefined> {
    if (planningLevel !== PlanningLevelType.Place) return [];
    return idsOf(await this.planningProvider?.getJobsForPlace(planningId));
  }

  async getSelectableProductIdsAsync({
    planningId,
    planningLevel,
  }: PlanningContextProxy): Promise<number[] | undefined> {
    if (planningLevel === PlanningLevelType.Job) {
      return idsOf(await this.planningProvider?.getProductsForJobs([{ planningId }]));
    }
    if (planningLevel !== PlanningLevelType.Place) return [];
    const jobs = await this.planningProvider?.getJobsForPlace(planningId);
    const products = jobs?.length
      ? this.planningProvider?.getProductsForJobs(jobs)
      : this.planningProvider?.getProductsForPlace(planningId);
    return idsOf(await products);
  }
}

function idsOf(items: readonly { planningId: number }[] | undefined): number[] | undefined {
  return items?.map(({ planningId }) => planningId);
}
