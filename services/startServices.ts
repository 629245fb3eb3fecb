/*
 * Runs the simulated outside services behind a single HTTP server. Each call builds its own set of
 * state objects, hands them to the routes and returns most of them, so a test can look at and
 * change the same objects that answer the requests. An ordinary request gets its cross-origin
 * headers, is read completely, is matched with a rule of the test switches and recorded, and only
 * then answered by the rule or the router. Requests under /test/ skip the rules and the record,
 * and upgrades to another protocol go past all of this to their own handlers.
 */
import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import type { Duplex } from 'node:stream';
import { setTimeout as wait } from 'node:timers/promises';
import { ActivityLog } from './activities/ActivityLog';
import { addActivityRoutes } from './activities/activityRoutes';
import type { ChatService } from './chat/ChatService';
import { startChat } from './chat/chatRoutes';
import { Drivers } from './Drivers';
import { addDrivingRoutes } from './driving/drivingRoutes';
import { Fleet } from './Fleet';
import { addInstructionSetRoutes } from './instructionsets/instructionSetRoutes';
import { addBestRouteRoutes } from './map/bestRouteRoutes';
import { addMapRoutes } from './map/mapRoutes';
import { Dispatch } from './messaging/Dispatch';
import { addMessageRoutes } from './messaging/messageRoutes';
import { PlanningOffice } from './planning/PlanningOffice';
import { addPlanningRoutes } from './planning/planningRoutes';
import { Router, refusal, type ServiceAnswer, type ServiceRequest } from './Router';
import { asFeedRecord, RealTime } from './realtime/RealTime';
import { addRealTimeRoutes } from './realtime/realTimeRoutes';
import { addDeviceRoutes } from './routes/deviceRoutes';
import { addFleetRoutes } from './routes/fleetRoutes';
import { addIdentityRoutes } from './routes/identityRoutes';
import { addQuestionPathRoutes } from './routes/questionPathRoutes';
import { addSettingsRoutes } from './routes/settingsRoutes';
import { addStatusRoutes } from './routes/statusRoutes';
import { addTestRoutes } from './routes/testRoutes';
import { addVehicleRoutes } from './routes/vehicleRoutes';
import { Schedule } from './schedule/Schedule';
import { addScheduleRoutes } from './schedule/scheduleRoutes';
import { type AnswerRule, type ArrivedRequest, TestSwitches } from './TestSwitches';

export interface RunningServices {
  /** The address without a slash at the end. */
  url: string;
  switches: TestSwitches;
  drivers: Drivers;
  fleet: Fleet;
  chat: ChatService;
  realTime: RealTime;
  dispatch: Dispatch;
  planning: PlanningOffice;
  schedule: Schedule;
  stop(): Promise<void>;
}

/** Starts the simulated outside services. Port 0 takes any free port. Tests need no map tiles. */
export async function startServices(port = 0, { hasMapTiles = false } = {}): Promise<RunningServices> {
  const switches = new TestSwitches();
  const router = new Router();
  const drivers = new Drivers();
  const realTime = new RealTime();
  const dispatch = new Dispatch(realTime);
  const planning = new PlanningOffice(realTime);
  const fleet = new Fleet();
  const schedule = new Schedule(realTime);
  const activityLog = new ActivityLog(fleet);
  // The objects are emptied in place and not replaced, because the routes and the returned object
  // keep references to these same instances.
  switches.onReset(() => {
    drivers.reset();
    realTime.reset();
    dispatch.reset();
    planning.reset();
    fleet.reset();
    schedule.reset();
    activityLog.reset();
  });
  addTestRoutes(router, switches, drivers, realTime);
  addRealTimeRoutes(router, realTime);
  const chat = startChat(router, drivers, switches);
  // Passes each real-time event on to the devices of the user it names. This needs the chat
  // service, so it comes after startChat.
  realTime.onEvent((event) => chat.devices.tell(event.detailHeader.userId, asFeedRecord(event)));
  addStatusRoutes(router);
  addSettingsRoutes(router);
  addBestRouteRoutes(router);
  addDeviceRoutes(router);
  addIdentityRoutes(router, drivers);
  addFleetRoutes(router, drivers, fleet);
  addActivityRoutes(router, drivers, activityLog);
  addDrivingRoutes(router, fleet, switches);
  addInstructionSetRoutes(router, schedule);
  addQuestionPathRoutes(router, dispatch);
  addMapRoutes(router, hasMapTiles);
  addScheduleRoutes(router, drivers, schedule);
  addMessageRoutes(router, dispatch);
  addPlanningRoutes(router, planning);
  addVehicleRoutes(router);

  const server = createServer((message, response) => {
    // Reading the body or the edit of a rule can throw. Closing the connection then shows the
    // client a failure, where it would otherwise wait for an answer that never comes.
    serve(router, switches, message, response).catch(() => response.destroy());
  });
  // The client closes idle connections. If a busy server did, it could cut off the next request.
  server.keepAliveTimeout = 0;
  // Node's closeAllConnections leaves upgraded sockets open, so they are remembered here for
  // stop().
  const sockets = new Set<Duplex>();
  server.on('upgrade', (message, socket, head) => {
    const take = router.upgrades.get(new URL(message.url ?? '/', 'http://localhost').pathname);
    // Once there is an upgrade listener, Node leaves the socket to it. A path that nobody handles
    // must therefore be closed here.
    if (!take) return void socket.destroy();
    sockets.add(socket.once('close', () => sockets.delete(socket)));
    take(message, socket, head);
  });
  await listen(server, port);
  return {
    url: `http://localhost:${(server.address() as AddressInfo).port}`,
    switches,
    drivers,
    fleet,
    chat,
    realTime,
    dispatch,
    planning,
    schedule,
    // The callback of close() comes only when the last connection has ended, so the open ones are
    // cut right after it. Its error is ignored, so a second stop() also resolves.
    stop: () =>
      new Promise((resolve) => {
        server.close(() => resolve());
        server.closeAllConnections();
        for (const socket of sockets) socket.destroy();
      }),
  };
}

async function serve(
  router: Router,
  switches: TestSwitches,
  message: IncomingMessage,
  response: ServerResponse,
): Promise<void> {
  allowEveryPage(message, response);
  // Preflight requests of browsers end here, so they neither use up a rule nor appear among the
  // arrived requests.
  if (message.method === 'OPTIONS') {
    response.writeHead(204).end();
    return;
  }
  const request = await readRequest(message, response);
  if (request.path.startsWith('/test/')) {
    send(response, await answerOf(router, request));
    return;
  }

  const rule = switches.ruleFor(request);
  const arrived: ArrivedRequest = {
    method: request.method,
    url: message.url ?? '/',
    headers: request.headers,
    body: request.body,
    answered: false,
  };
  // Recorded before the answer is made, so a request that is held back or cut off is visible too.
  // The same object gets its status and the answered mark later.
  switches.arrived.push(arrived);
  // With 'before' the router never sees the request, so the services' state stays as it was. With
  // 'after' the work is done and only the answer is lost.
  if (rule?.hangUp === 'before') {
    response.destroy();
    return;
  }
  // A rule with a status replaces the router's work altogether. A rule without one lets the router
  // answer and can still edit, delay or drop the result.
  const answer = rule?.status ? answerOfRule(rule) : await answerOf(router, request);
  if (rule?.edit && answer.body) answer.body = rule.edit(answer.body as never);
  arrived.status = answer.status ?? 200;
  // A rule with both waits one after the other: first the delay, then the promise.
  if (rule?.delay) await wait(rule.delay);
  if (rule?.until) await rule.until;
  if (rule?.hangUp === 'after') {
    response.destroy();
    return;
  }
  // Stays false when the connection breaks before the whole answer is handed over.
  response.on('finish', () => {
    arrived.answered = true;
  });
  send(response, answer);
}

async function answerOf(router: Router, request: ServiceRequest): Promise<ServiceAnswer> {
  try {
    // The await is needed: without it a rejected promise would leave this function past the catch.
    return await router.answer(request);
  } catch (error) {
    console.error(`${request.method} ${request.path} failed:`, error);
    return refusal(500, String(error));
  }
}

/** The page of the app has another port than the services. */
function allowEveryPage(message: IncomingMessage, response: ServerResponse): void {
  const { origin } = message.headers;
  response.setHeader('Access-Control-Allow-Origin', origin ?? '*');
  // Browsers send a new password only when the answer names the page and has this header.
  if (origin) response.setHeader('Access-Control-Allow-Credentials', 'true');
  response.setHeader('Access-Control-Allow-Methods', 'GET, POST, PUT, PATCH, DELETE');
  response.setHeader(
    'Access-Control-Allow-Headers',
    message.headers['access-control-request-headers'] ?? 'Authorization, Content-Type',
  );
  response.setHeader('Access-Control-Max-Age', '600');
}

async function readRequest(message: IncomingMessage, response: ServerResponse): Promise<ServiceRequest> {
  // The response also closes after a normal answer, so the signal means that the exchange is over,
  // not that the client gave up. It is set up before the body is read, so an early disconnect is
  // noticed.
  const closing = new AbortController();
  response.once('close', () => closing.abort());
  const chunks: Buffer[] = [];
  for await (const chunk of message) chunks.push(chunk as Buffer);
  // Joined before decoding, since a character of several bytes can be split between two chunks.
  const bytes = Buffer.concat(chunks);
  const { pathname, searchParams } = new URL(message.url ?? '/', 'http://localhost');
  return {
    method: message.method ?? 'GET',
    path: pathname,
    query: searchParams,
    parameters: {},
    headers: message.headers,
    body: parseBody(bytes.toString()),
    bytes,
    closed: closing.signal,
  };
}

function parseBody(text: string): unknown {
  if (!text) return undefined;
  try {
    return JSON.parse(text);
  } catch {
    // Text that is no JSON is passed on as it came: '{"a":1}' becomes an object, 'a=1' stays a
    // string.
    return text;
  }
}

/** The answer of a rule. A refusal without a body gets the backend's usual one. */
function answerOfRule({ status = 200, body, text }: AnswerRule): ServiceAnswer {
  // A rule with only status 404 gets a refusal as its body, one with only 503 gets an empty
  // answer.
  const isRefusal = status >= 400 && status < 500;
  return {
    status,
    body: body ?? (isRefusal ? refusal(status, 'Refused').body : undefined),
    file: text === undefined ? undefined : { type: 'text/html', bytes: Buffer.from(text) },
  };
}

function send(response: ServerResponse, { status = 200, body, file }: ServiceAnswer): void {
  if (file) {
    response
      .writeHead(status, { 'Content-Type': file.type, 'Content-Length': file.bytes.length })
      .end(file.bytes);
    return;
  }
  // Only undefined means an empty answer. A null body is sent as the JSON text null.
  if (body === undefined) {
    response.writeHead(status).end();
    return;
  }
  response.writeHead(status, { 'Content-Type': 'application/json' }).end(JSON.stringify(body));
}

function listen(server: Server, port: number): Promise<void> {
  return new Promise((resolve, reject) => {
    server.once('error', reject);
    server.listen(port, () => {
      // If the listener stayed, a later server error would vanish in a promise that is already
      // settled.
      server.off('error', reject);
      resolve();
    });
  });
}
