import {
  type BufferProvider,
  type PlanningContextProxy,
  type PlanningDataProvider,
  PlanningLevelType,
  type QuestionPathBuffers,
  type TextProvider,
} from 'questionpath';
import { TextCache } from '@/core/textcache/TextCache';
import type { PlanningQueries } from '@/planningstore/PlanningQueries';
import type { PlanningItem } from '@/planningstore/planningItems';
import { isOver } from '@/planningstore/planningStatusPredicates';

export class BufferProviderImpl implements BufferProvider {
  constructor(private readonly buffers: QuestionPathBuffers) {}

  getBuffers(): QuestionPathBuffers {
    return this.buffers;
  }
}

/** The texts of the instruction set. Throws for an id of 0. */
export class TextProviderImpl implements TextProvider {
  async getTextByIdAsync(textId: number): Promise<string | undefined> {
    return TextCache.getTextById(textId);
  }

  async getEnglishTextByIdAsync(textId: number): Promise<string | undefined> {
    return TextCache.getEnglishTextById(textId);
  }
}

/** The jobs and products under a planning item that are to be done. */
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

function idsOf(items: readonly PlanningItem[] | undefined): number[] | undefined {
  return items?.filter(({ externalStatus }) => !isOver(externalStatus)).map(({ planningId }) => planningId);
}
