/** Whether a download has failed because there is no such file any more. Phones tell the status only in their words. */
export const isFileGone = (error: unknown): boolean =>
  /(status:?|answered( with)?) (404|410)\b/.test(error instanceof Error ? error.message : '');
