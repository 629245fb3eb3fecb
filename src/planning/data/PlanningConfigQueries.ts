import type { PlanningContextProxy } from 'questionpath';

/** Reads single values of a planning item's configuration. */
export interface PlanningConfigQueries {
  /**
   * The empty text when the item or its configuration is missing, nothing when the key is, and nothing after a
   * failure, which is logged. Texts come without blanks, the lists of links and shares as JSON texts.
   */
  getSpecificConfiguration(
    planningContext: Readonly<PlanningContextProxy>,
    key: string,
  ): Promise<string | undefined>;
}
