import { HttpClient } from '../bff/HttpClient';
import type { HttpResponse } from '../bff/HttpResponse';
import { passwordConstants } from '../constants/passwordConstants';
import { providerAddress } from './providerAddress';

const client = new HttpClient();

/** A driver waits in front of the page for most of these answers. */
const answerLimit = 30_000;

/** Posts to the identity provider. Rejects with a text when no answer came within the limit. */
export function askProvider(
  domain: string,
  route: string,
  body: object,
  timeLimit = answerLimit,
): Promise<HttpResponse> {
  const { contentType } = passwordConstants;
  return client.post(providerAddress(domain) + route, {
    headers: { Accept: contentType, 'Content-Type': contentType },
    body: JSON.stringify(body),
    timeLimit,
  });
}
