import type { Mail } from './mail';

let failure: string | undefined;

/** For tests: the mails handed to the driver's mail program. */
export const composedMails: Mail[] = [];

/** For tests: makes the mail program fail with this text, or work again. */
export function setMailFailure(text: string | undefined): void {
  failure = text;
}

export async function composeMail(mail: Mail): Promise<string | undefined> {
  if (!failure) composedMails.push(mail);
  return failure;
}
