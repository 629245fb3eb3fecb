import { randomUUID } from 'node:crypto';
import { fieldsOf, type Router, refusal, type ServiceHandler, type ServiceRequest } from '../Router';
import { withToken } from '../withToken';
import { channelOf, type RealTime } from './RealTime';

/** Milliseconds after which a client without new messages gets an empty answer. */
const longestWait = 240_000;
const messagesInAnswer = 100;

/** The driver BFF's requests for access to the channels, and the part of the real-time service that its client uses. */
export function addRealTimeRoutes(router: Router, realTime: RealTime): void {
  addPushAccessRoutes(router, realTime);
  const channelsOf = ({ parameters }: ServiceRequest) => String(parameters.channels).split(',');

  router.on('GET', '/time/0', () => ({ body: [Number(realTime.now())] }));

  router.on('GET', '/v2/subscribe/:key/:channels/0', async (request) => {
    const place = BigInt(request.query.get('tt') ?? 0);
    if (place === 0n) return { body: { t: placeAt(realTime.now()), m: [] } };
    const givenUp = AbortSignal.any([request.closed, AbortSignal.timeout(longestWait)]);
    const findNews = () => realTime.since(place, channelsOf(request)).slice(0, messagesInAnswer);
    while (findNews().length === 0 && !givenUp.aborted) await realTime.nextPublication(givenUp);
    const news = findNews();
    return {
      body: {
        t: placeAt(news.at(-1)?.timetoken ?? place),
        m: news.map(({ channel, message, timetoken }) => ({ c: channel, d: message, p: placeAt(timetoken) })),
      },
    };
  });

  for (const what of ['heartbeat', 'leave']) {
    router.on('GET', `/v2/presence/sub-key/:key/channel/:channels/${what}`, () => ({
      body: { status: 200, message: 'OK', service: 'Presence' },
    }));
  }

  router.on('GET', '/v3/history/sub-key/:key/channel/:channels', (request) => {
    const lastOf = (channel: string) =>
      realTime
        .since(0n, [channel])
        .slice(-Number(request.query.get('max') ?? messagesInAnswer))
        .map(({ message, timetoken }) => ({ message, timetoken: String(timetoken) }));
    const channels = Object.fromEntries(channelsOf(request).map((channel) => [channel, lastOf(channel)]));
    return { body: { status: 200, error: false, channels } };
  });

  const changePushChannels: ServiceHandler = ({ parameters, query }) => {
    const token = String(parameters.token);
    const { pushTokens } = realTime;
    for (const channel of query.get('add')?.split(',') ?? []) {
      pushTokens.set(channel, (pushTokens.get(channel) ?? new Set<string>()).add(token));
    }
    for (const channel of query.get('remove')?.split(',') ?? []) pushTokens.get(channel)?.delete(token);
    return { body: [1, 'Modified Channels'] };
  };
  const removeDevice: ServiceHandler = ({ parameters }) => {
    for (const tokens of realTime.pushTokens.values()) tokens.delete(String(parameters.token));
    return { body: [1, 'Removed Device'] };
  };
  for (const device of [
    '/v1/push/sub-key/:key/devices/:token',
    '/v2/push/sub-key/:key/devices-apns2/:token',
  ]) {
    router.on('GET', device, changePushChannels);
    router.on('GET', `${device}/remove`, removeDevice);
  }
}

function addPushAccessRoutes(router: Router, realTime: RealTime): void {
  const on = (path: string, handler: (update: Record<string, unknown>) => ReturnType<ServiceHandler>) =>
    router.on(
      'POST',
      `/v1/drivers/pushaccess/${path}`,
      withToken(({ body }) => handler(fieldsOf(fieldsOf(body).update))),
    );
  // The token contains the name of its channel, so that it is still valid after a restart of the services.
  const isGranted = ({ channel, securityToken }: Record<string, unknown>) =>
    String(securityToken).startsWith(`st-${channel}-`);
  const noAccess = refusal(403, 'The security token is not that of the channel', 'securityToken');

  on('authenticatevehicle', ({ vehicleId, isPersistent }) => {
    if (!vehicleId) return refusal(400, 'The vehicle is missing', 'vehicleId');
    const channel = channelOf(vehicleId, Boolean(isPersistent));
    return { body: { channel, subKey: 'sub-local', securityToken: `st-${channel}-${randomUUID()}` } };
  });
  on('subscribe', (update) => {
    if (!isGranted(update)) return noAccess;
    const vehicleId = Number(String(update.channel).split('-')[1]);
    if (update.channel === channelOf(vehicleId, true)) realTime.noteSubscription(vehicleId);
    return { body: { isSuccess: true } };
  });
  on('keepchannelalive', (update) => (isGranted(update) ? { body: {} } : noAccess));
  on('requestAccessForInuseVehicle', () => ({ body: {} }));
}

const placeAt = (timetoken: bigint) => ({ t: String(timetoken), r: 1 });
