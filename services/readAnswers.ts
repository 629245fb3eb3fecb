import type { ArrivedRequest } from './TestSwitches';

interface ReportedAnswer {
  feedbackId: number;
  value: string;
  planningId?: number;
  removeMe: boolean;
  /** The answers to the forms beside the questions are reported without it. */
  removeSubsequent: boolean;
}

interface Report {
  action?: { id: string; creationTimestamp: string };
  entryFeedbacks?: ReportedAnswer[];
  /** Of the second generation. */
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
  /** What it is about. */
  planningId?: number;
}

/**
 * What the office holds in the end of the answers to a workflow, by their numbers. Each answer of the first generation
 * makes all later ones void. Workflows of the second generation need no action.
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

/** The same for the forms that the driver fills in beside the questions. */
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
  /** Of documents. */
  docType?: number;
}

/** The pages, pictures and signatures by the question that they belong to. */
export function readImages(arrived: readonly ArrivedRequest[]): Map<string, ReadImages> {
  const held = new Map<string, ReadImages>();
  for (const { url, body } of arrived) {
    if (!url.startsWith('/v1/actions/docscans/upload')) continue;
    const { uid, images, comment = '', docType } = body as UploadedImages;
    // What comes for the same question takes the place of what was there.
    held.delete(uid);
    if (images.length > 0) held.set(uid, { count: images.length, comment, docType });
  }
  return held;
}

/** An action can be started several times. */
function readLastRun(arrived: readonly ArrivedRequest[], actionId: number | undefined): ReportedAnswer[] {
  const reports = arrived
    .map(({ body }) => (body ?? {}) as Report)
    .filter(({ action }) => action?.id === String(actionId));
  // Reports of an earlier run can come late.
  const startTime = reports
    .map(({ action }) => action?.creationTimestamp)
    .sort()
    .at(-1);
  return reports
    .filter(({ action }) => action?.creationTimestamp === startTime)
    .flatMap(({ entryFeedbacks = [] }) => entryFeedbacks);
}
