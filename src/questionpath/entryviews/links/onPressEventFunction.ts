import type { AppDispatch } from '@/core/store/storeTypes';
import type { PlanningHyperLink, PlanningShare } from '@/planningstore/planningLinks';
import { Configuration, PlanningHyperlinkType } from '@/planningstore/planningLinks';
import { platformKind } from '@/platform/device/platformKind';
import { openLink } from '@/platform/otherapps/links';
import { startThirdPartyActivity } from '@/platform/otherapps/thirdPartyApps';
import { questionPathCreators } from '@/questionpath/actions/questionPathCreators';
import { openDocument } from './openDocument';

/** Links are recognised by the number of their block in the planning's configuration. */
export const linkKind = Number(Configuration.URL_BLOCK);

/**
 * Opens a link or another app; rejects when nothing on the device can open it. A document may still be downloading when
 * this resolves: `onFailure` is called when that fails.
 */
export async function onPressEventFunction(
  item: PlanningHyperLink | PlanningShare,
  kind: number | string,
  dispatch: AppDispatch,
  progressKey = '',
  onFailure?: () => void,
): Promise<void> {
  if (kind === linkKind) {
    await openHyperlink(item as PlanningHyperLink, dispatch, progressKey, onFailure);
  } else if (kind === Configuration.THIRDPARTY) {
    const { extras, package: packageName, action } = item as PlanningShare;
    await startThirdPartyActivity(JSON.stringify(extras), packageName, action);
  }
}

async function openHyperlink(
  link: PlanningHyperLink,
  dispatch: AppDispatch,
  progressKey: string,
  onFailure?: () => void,
): Promise<void> {
  if (link.type === PlanningHyperlinkType.Download) {
    await dispatch(openDocument(link, progressKey, onFailure));
    return;
  }
  const callScheme = platformKind() === 'ios' ? 'telprompt:' : 'tel:';
  await openLink(link.type === PlanningHyperlinkType.PhoneNumber ? `${callScheme}${link.uri}` : link.uri);
  dispatch(questionPathCreators.addHyperlink(link));
}
