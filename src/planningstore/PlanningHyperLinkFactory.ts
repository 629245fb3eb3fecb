import type { SetHyperlinkEntry, TextProvider } from 'questionpath';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { PlanningHyperLink, PlanningHyperlinkType } from './planningLinks';

/** A link with any other code, or without one, is a website. */
const typesByCode = new Map([
  ['1', PlanningHyperlinkType.Download],
  ['2', PlanningHyperlinkType.PhoneNumber],
]);

const log = (...parts: unknown[]) => logger.info(LogFeatures.QUESTIONPATH, ...parts);

/** Reads the links as the office writes them: label, target and kind, separated by ";". */
export const PlanningHyperLinkFactory = {
  /** A text without a target ends the list. */
  createPlanningHyperlinks(texts: readonly string[]): PlanningHyperLink[] {
    const links: PlanningHyperLink[] = [];
    for (const text of texts) {
      const fields = text.split(';');
      if (fields.length < 2) break;
      links.push(PlanningHyperLinkFactory.createPlanningHyperlink(fields));
    }
    return links;
  },

  createPlanningHyperlink([label = '', uri = '', code = '']: readonly string[]): PlanningHyperLink {
    return new PlanningHyperLink(label, uri, typesByCode.get(code) ?? PlanningHyperlinkType.Website);
  },

  /** All links, or only the one that the entry names; nothing if no link has that label. */
  async getFilteredHyperlinks(
    entry: SetHyperlinkEntry,
    texts: readonly string[],
    textProvider: TextProvider,
  ): Promise<PlanningHyperLink[] | undefined> {
    const links = PlanningHyperLinkFactory.createPlanningHyperlinks(texts);
    if (links.length === 0) return links;
    log('PlanningHyperlinkFactory | SingleItemId ', entry.singleItemId);
    const singleItemId = entry.singleItemId ?? -1;
    if (singleItemId === -1) return links;
    // Text 0 does not exist.
    const label = singleItemId > 0 ? await textProvider.getTextByIdAsync(singleItemId) : undefined;
    const link = label === undefined ? undefined : links.find((candidate) => candidate.label === label);
    return link && [link];
  },
};
