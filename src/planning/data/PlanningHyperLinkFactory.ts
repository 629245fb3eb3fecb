import type { SetHyperlinkEntry, TextProvider } from 'questionpath';
import { notBuilt } from '../../core/notBuilt';
import type { PlanningHyperLink } from './PlanningHyperLink';

interface HyperLinkFactory {
  createPlanningHyperlinks(texts: readonly string[]): PlanningHyperLink[];
  createPlanningHyperlink(fields: readonly string[]): PlanningHyperLink;
  /** All links, or the one that the entry names; nothing when no link has its label. */
  getFilteredHyperlinks(
    entry: SetHyperlinkEntry,
    texts: readonly string[],
    textProvider: TextProvider,
  ): Promise<PlanningHyperLink[] | undefined>;
}

export const PlanningHyperLinkFactory: HyperLinkFactory = {
  createPlanningHyperlinks: () => notBuilt('createPlanningHyperlinks'),
  createPlanningHyperlink: () => notBuilt('createPlanningHyperlink'),
  getFilteredHyperlinks: () => notBuilt('getFilteredHyperlinks'),
};
