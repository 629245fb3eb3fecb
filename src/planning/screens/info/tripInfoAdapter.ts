import type { Translate } from 'component-kit/i18n/TranslateContext';
import { isPlainRecord } from 'component-kit/utils/isPlainRecord';
import type { PlanningState } from '@/planning/state/PlanningState';
import { Configuration } from '@/planningstore/planningLinks';
import { platformKind } from '@/platform/device/platformKind';

/** The icons of the rows. Code also tells the kind of a row by its icon. */
export const InfoTabIconNames = {
  DocumentInfoIcon: 'get-app',
  DownloadSuccess: 'file-download-done',
  HyperLinkInfoCallIcon: 'phone',
  HyperLinkWebsiteIcon: 'launch',
  ThirdPartyIcon: 'share',
} as const;

const InfoDataKey = {
  InfoPreviewData: Configuration.URL_BLOCK,
  DocumentInfo: '1',
  HyperlinkInfo: '2',
} as const;

export interface InfoEntry {
  iconName: (typeof InfoTabIconNames)[keyof typeof InfoTabIconNames];
  Name: string;
  /** An address, a phone number, or the package name of an app. */
  link: string;
  id?: string;
  /** Present only for documents. */
  fileName?: string;
  extras?: unknown;
  action?: string;
}

export interface InfoSection {
  title: string;
  data: InfoEntry[];
}

/** The links, apps and documents that the office has given an item. Entries that cannot be read are left out. */
export function tripInfoAdapter(
  info: unknown,
  planningId: number,
  documentState: PlanningState['planningDocument'],
  t: Translate,
): InfoSection[] | undefined {
  if (!isPlainRecord(info) || !info[InfoDataKey.InfoPreviewData]) return undefined;
  const downloaded = documentState.completed[planningId] ?? [];
  const entries = listOf(info[InfoDataKey.InfoPreviewData]).flatMap(
    (line) => readLine(line, downloaded) ?? [],
  );
  const apps =
    platformKind() === 'android'
      ? listOf(info[Configuration.THIRDPARTY]).flatMap((app) => readApp(app) ?? [])
      : [];
  const links = entries.filter(({ fileName }) => fileName === undefined);
  const documents = entries.filter(({ fileName }) => fileName !== undefined);
  return [
    { title: t('planningPage.infoData.hyperlink', 'Hyperlinks'), data: [...links, ...apps] },
    { title: t('planningPage.infoData.documents', 'Documents'), data: documents },
  ].filter(({ data }) => data.length > 0);
}

const listOf = (value: unknown): readonly unknown[] => (Array.isArray(value) ? value : []);

/** A line has name, link, id and kind, separated by ";". */
function readLine(line: unknown, downloaded: readonly string[]): InfoEntry | undefined {
  const [Name = '', link, id, ...rest] = typeof line === 'string' ? line.split(';') : [];
  if (!link) return undefined;
  const { DownloadSuccess, DocumentInfoIcon, HyperLinkInfoCallIcon, HyperLinkWebsiteIcon } = InfoTabIconNames;
  const kind = rest.at(-1);
  if (kind !== InfoDataKey.DocumentInfo) {
    return {
      Name,
      link,
      id,
      iconName: kind === InfoDataKey.HyperlinkInfo ? HyperLinkInfoCallIcon : HyperLinkWebsiteIcon,
    };
  }
  const fileName = link.slice(link.lastIndexOf('/') + 1);
  return {
    Name,
    link,
    id,
    fileName,
    iconName: downloaded.includes(fileName) ? DownloadSuccess : DocumentInfoIcon,
  };
}

function readApp(app: unknown): InfoEntry | undefined {
  if (!isPlainRecord(app) || typeof app.name !== 'string') return undefined;
  const action = typeof app.action === 'string' ? app.action : undefined;
  return {
    iconName: InfoTabIconNames.ThirdPartyIcon,
    Name: app.name,
    link: String(app.package ?? ''),
    extras: app.extras,
    action,
  };
}

/** The lines of a comment that are not phone numbers, which offices mark with "TEL". */
export const getDescriptionLines = (comment: string | undefined): string[] =>
  String(comment ?? '')
    .split(/\r\n|\r|\n/)
    .filter((line) => line.trim() !== '' && !line.includes('TEL'));
