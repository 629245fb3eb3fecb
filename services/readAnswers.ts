import type { ArrivedRequest } from './TestSwitches';

interface ReportedAnswer {
  feedbackId: number;
  value: string;
  planningId?: number;
  removeMe: boolean;
  /** Absent in the answers to forms. */
  removeSubsequent: boolean;
}

interface Report {
  action?: { id: string; creationTimestamp: string };
  entryFeedbacks?: ReportedAnswer[];
  /** On the fleet platform. */
  entryOperation?: string;
  feedbackIndex?: number;
  value?: string | null;
}

interface UploadedImages {
  uid: string;
  images: unknown[];
  comment?: string;
  docType?: number;
}

interface HeldAnswer {
  value: string | null;
  /** The planning item that the answer is about. */
  planningId?: number;
}

/**
 * The answers to a workflow that the office has in the end, by their numbers. On the older platform, each answer makes
 * all later ones void. On the fleet platform `actionId` is not needed.
 */
export function readAnswers(arrived: readonly ArrivedRequest[], actionId?: number): Map<number, HeldAnswer> {
  const answers = new Map<number, HeldAnswer>();
  for (const { body } of arrived) {
    const { entryOperation, feedbackIndex = -1, value = null } = (body ?? {}) as Report;
    if (entryOperation === 'Add') answers.set(feedbackIndex, { value });
    if (entryOperation === 'Delete') answers.delete(feedbackIndex);
    if (entryOperation === 'Cancelled') answers.clear();
  }
  for (const { feedbackId, value, planningId, removeSubsequent } of readLastRun(arrived, actionId)) {
    if (!removeSubsequent) continue;
    for (const id of [...answers.keys()]) if (id >= feedbackId) answers.delete(id);
    answers.set(feedbackId, { value, planningId });
  }
  return answers;
}

/** The same for the answers to forms. */
export function readFormAnswers(
  arrived: readonly ArrivedRequest[],
  actionId: number,
): Map<number, HeldAnswer> {
  const answers = new Map<number, HeldAnswer>();
  for (const { feedbackId, value, planningId, ...flags } of readLastRun(arrived, actionId)) {
    if (flags.removeMe) answers.delete(feedbackId);
    else if (!flags.removeSubsequent) answers.set(feedbackId, { value, planningId });
  }
  return answers;
}

export interface ReadImages {
  count: number;
  comment: string;
  /** Only for documents. */
  docType?: number;
}

/** The pages, pictures and signatures, by the id of their upload. */
export function readImages(arrived: readonly ArrivedRequest[]): Map<string, ReadImages> {
  const held = new Map<string, ReadImages>();
  for (const { url, body } of arrived) {
    if (!url.startsWith('/v1/actions/docscans/upload')) continue;
    const { uid, images, comment = '', docType } = body as UploadedImages;
    // Each upload replaces the last one with the same id.
    held.delete(uid);
    if (images.length > 0) held.set(uid, { count: images.length, comment, docType });
  }
  return held;
}

/** The reports of the last run. An action can be started several times. */
function readLastRun(arrived: readonly ArrivedRequest[], actionId: number | undefined): ReportedAnswer[] {
  const reports = arrived
    .map(({ body }) => (body ?? {}) as Report)
    .filter(({ action }) => action?.id === String(actionId));
  // Reports of an earlier run can arrive late.
  const startTime = reports
    .map(({ action }) => action?.creationTimestamp)
    .sort()
    .at(-1);
  return reports
    .filter(({ action }) => action?.creationTimestamp === startTime)
    .flatMap(({ entryFeedbacks = [] }) => entryFeedbacks);
}
