/*
 * Translates the HTTP requests for messages into calls of `Dispatch`. The routes share the helper
 * `on`, which checks the required fields and passes the vehicle id as a number.
 */
import { fieldsOf, type Router, refusal, type ServiceAnswer } from '../Router';
import { withToken } from '../withToken';
import type { Dispatch } from './Dispatch';

/** The text messages of the older platform. The answers are sent on the real-time channel. */
export function addMessageRoutes(router: Router, dispatch: Dispatch): void {
  const on = (
    method: string,
    path: string,
    required: string[],
    take: (vehicleId: number, fields: Record<string, unknown>) => ServiceAnswer['body'],
  ) =>
    router.on(
      method,
      path,
      withToken(({ body, parameters }) => {
        // Parameters from the path win over fields of the same name in the body.
        const fields = { ...fieldsOf(body), ...parameters };
        // An empty string or the number 0 counts as missing too. The first missing field is the
        // one named in the refusal.
        const missing = ['vehicleId', ...required].find((field) => !fields[field]);
        if (missing) return refusal(400, `The request has no ${missing}`, missing);
        return { body: take(Number(fields.vehicleId), fields) ?? {} };
      }),
    );

  on('POST', '/v2/api/messages/send', ['contactId', 'message', 'vehicleMessageId'], (vehicleId, fields) => {
    const { ServerMsgId } = dispatch.receive(
      vehicleId,
      String(fieldsOf(fields.message).txt),
      Number(fields.contactId),
    );
    // The app's own id goes back beside the new one, which later updates use as `messageId`.
    return { messageId: ServerMsgId, vehicleMessageId: fields.vehicleMessageId };
  });
  on('PATCH', '/v2/api/messages/update', ['messageId', 'status'], (vehicleId, { messageId, status }) =>
    dispatch.update(vehicleId, Number(messageId), String(status)),
  );
  // The answer itself is empty; the list follows on the real-time channel a second later.
  on('GET', '/v2/api/messages/users/:vehicleId/dates/0/0', [], (vehicleId) => dispatch.sync(vehicleId));
  on('POST', '/v1/drivers/me/addressbook', [], (vehicleId) => dispatch.sendAddressBook(vehicleId));
}
