import type { PlanningHyperlinkType } from './PlanningHyperlinkType';

/** A link that the back office has put on a planning item. */
export class PlanningHyperLink {
  constructor(
    public label: string,
    public uri: string,
    public type: PlanningHyperlinkType,
  ) {}
}
