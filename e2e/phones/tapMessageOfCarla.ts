import { chatPush, deliveryAnswer } from '../../services/realtime/pushes';
import type { RunningServices } from '../../services/startServices';
import { ben, carla } from '../support/signInToChat';
import type { Phone } from './device/Phone';

/** A message comes while the app does not run. The push starts it without a screen, and a tap on the notification opens it. */
export async function tapMessageOfCarla(phone: Phone, { switches }: RunningServices): Promise<void> {
  const text = 'Is dock 4 free?';
  switches.answerWith({
    path: '/chat/users/delivered',
    status: 200,
    body: deliveryAnswer('m-1', carla.name, text),
  });
  phone.kill();
  await phone.receivePush(chatPush('m-1', carla.id, ben.id));
  phone.kill();
  await phone.answerNotification(`${carla.name}: ${text}`);
}
