import { expect, type Locator } from '@playwright/test';
import { textBody } from '../../services/chat/ChatService';
import type { RunningServices } from '../../services/startServices';
import { ActivitiesPage } from '../pages/ActivitiesPage';
import { ChatPages } from '../pages/ChatPages';
import { HistoryPage } from '../pages/HistoryPage';
import { MessagesPage } from '../pages/MessagesPage';
import { ben, carla } from '../support/signInToChat';
import type { Errand, RoughDay } from './RoughDay';

const marta = { id: '7', name: 'Marta Jansen' };
const greeting = 'How is your day?';
const written = /Note \d+\./;

/**
 * The texts that the driver has written. After a kill, a text that he has not seen accepted may arrive or not, and he
 * does not write it again.
 */
class Notes {
  private readonly all: { text: string; wasAccepted: boolean }[] = [];
  private arrived: string[] = [];

  /** `write` returns whether the driver has seen that the text was accepted. */
  async writeSome({ dice }: RoughDay, write: (text: string) => Promise<boolean>): Promise<void> {
    for (let left = dice.between(2, 4); left > 0; left -= 1) {
      const text = `Note ${this.all.length + 1}.`;
      this.all.push({ text, wasAccepted: await write(text) });
    }
  }

  judge(arrived: string[]): void {
    this.arrived = arrived;
    const due = this.all.filter(({ text, wasAccepted }) => wasAccepted || arrived.includes(text));
    expect(arrived).toEqual(due.map(({ text }) => text));
  }

  /**
   * Checks that the app shows exactly the texts that have arrived. If an answer was lost, the office and the list may
   * have a text twice.
   */
  async areShownBy(day: RoughDay, bubbles: Locator): Promise<void> {
    const { page } = day;
    // A list only renders messages near the screen.
    await page.setViewportSize({ ...page.viewportSize()!, height: 800 + 200 * this.all.length });
    const read = async () => new Set((await bubbles.allInnerTexts()).map((text) => written.exec(text)?.[0]));
    await expect(async () => {
      // A text that the driver has not seen accepted may arrive during this check.
      day.judge();
      expect(await read()).toEqual(new Set(this.arrived));
    }).toPass();
  }
}

const whenEmpty = (field: Locator) => field.and(field.page().locator(':placeholder-shown'));

/** A driver of the older platform writes to a dispatcher. */
export function textMessageErrand(): Errand {
  const notes = new Notes();
  return {
    reportedTo: /^\/v2\/api\/messages\/send/,
    setOut: (day) => day.untilSaved(marta.name),

    async run(day) {
      const { page } = day;
      const messages = new MessagesPage(page);
      const isReady = whenEmpty(messages.field).or(page.getByTestId('newMessageButton'));
      await messages.open();
      await notes.writeSome(day, (text) =>
        day.tryOnce({
          from: isReady,
          async prepare() {
            await messages.write(text);
            await messages.chooseAddressee(marta.name);
            return page.getByTestId('sendMessageButton');
          },
          to: messages.bubble(text).or(isReady).first(),
          findAgain: () => messages.open(),
        }),
      );
      await new ActivitiesPage(page).open();
    },

    judge(reports) {
      const bodies = reports.map(({ body }) => body as { contactId: string; message: { txt: string } });
      notes.judge(bodies.filter(({ contactId }) => contactId === marta.id).map(({ message }) => message.txt));
    },

    async lookBack(day) {
      const messages = new MessagesPage(day.page);
      await messages.open();
      await notes.areShownBy(day, messages.bubble(written));
      await expect(messages.bubble(/Sending|Failed/)).toHaveCount(0);
    },
  };
}

/** A fleet driver writes to a colleague. The chat service itself stores a repeated message only once. */
export function chatErrand(services: RunningServices): Errand {
  const notes = new Notes();
  services.chat.remember(carla.id, ben.id, textBody(greeting), Date.now());

  async function open(chat: ChatPages): Promise<void> {
    await chat.tab.click();
    await chat.open(carla.name);
  }

  async function leave(chat: ChatPages): Promise<void> {
    await chat.goBack();
    await new HistoryPage(chat.page).tab.click();
  }

  return {
    async setOut({ page }) {
      const chat = new ChatPages(page);
      await open(chat);
      await chat.message(greeting).waitFor();
      await leave(chat);
    },

    async run(day) {
      const chat = new ChatPages(day.page);
      await open(chat);
      await notes.writeSome(day, (text) =>
        day.tryOnce({
          from: chat.field,
          async prepare() {
            // After a kill, the last text is either still in the field or among the messages.
            await expect(async () => {
              const left = await chat.field.inputValue();
              if (left) await expect(chat.message(left)).toHaveCount(0, { timeout: 1 });
            }).toPass();
            await chat.field.fill(text);
            return chat.part('sendMessageButton');
          },
          to: chat.message(text).or(whenEmpty(chat.field)).first(),
          findAgain: () => open(chat),
        }),
      );
      await leave(chat);
    },

    judge() {
      const texts = services.chat.between(ben.id, carla.id).map(({ body }) => body.message ?? '');
      // A message that has failed is sent at the next connection, after later ones.
      const inOrder = new Intl.Collator('en', { numeric: true });
      notes.judge(texts.filter((text) => written.test(text)).sort(inOrder.compare));
    },

    async lookBack(day) {
      const chat = new ChatPages(day.page);
      await open(chat);
      await notes.areShownBy(day, chat.message(written));
      await expect(chat.message(written).getByLabel(/^(Sending|Failed)$/)).toHaveCount(0);
    },
  };
}
