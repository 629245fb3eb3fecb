import { composeAsync, isAvailableAsync } from 'expo-mail-composer';

export interface Mail {
  to: string;
  subject: string;
  htmlBody: string;
  attachments: { name: string; path: string }[];
}

/** Opens the driver's mail program with the filled-in mail. Resolves to the text of a failure, if there is one. */
export async function composeMail({ to, subject, htmlBody, attachments }: Mail): Promise<string | undefined> {
  try {
    if (!(await isAvailableAsync())) return 'There is no mail program on this device';
    await composeAsync({
      recipients: [to],
      subject,
      body: htmlBody,
      isHtml: true,
      attachments: attachments.map(({ path }) => path),
    });
    return undefined;
  } catch (error) {
    return String(error);
  }
}
