/*
 * Plays a random walk of a driver and his office through the real store, database and message
 * dialog, with `DispatchDesk` in the place of the office and the network. After each move it waits
 * for the database and checks that no mark, picture or notice has been lost. At each rest it lets
 * all traffic arrive and compares the phone's messages with the office's. The walk keeps its own
 * record of what was sent, liked and deleted, and holds the store against it. A restart goes on
 * from the last saved state, which may be older than the database.
 */
import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { act, cleanup, fireEvent, screen } from '@testing-library/react';
import { expect, vi } from 'vitest';
import { BFFClient } from '@/core/bff/BFFClient';
import { waitsForNetwork } from '@/core/bff/sendFailures';
import { renderInApp } from '@/core/screens/testing/renderInApp';
import { store } from '@/core/store/store';
import { setSlices } from '@/core/store/testing/setSlices';
import * as files from '@/platform/files/files';
import type { Dice } from '~/e2e/roughday/Dice';
import { sendDraft } from '../data/sendTextMessage';
import { MessagesLoader } from '../MessagesLoader';
import { NewMessageDialog } from '../screens/NewMessageDialog';
import { isFavorite, isInbox, type Message, unreadRun } from '../state/Message';
import { getMessagingDb, messagingDbActionThunks } from '../state/messagingDbActionThunks';
import type { MessagingState, NotificationMessage } from '../state/messagingReducer';
import { messagingTransform } from '../state/messagingTransform';
import { updateInboxReadStatus } from '../state/messagingUtils';
import { removeFavorite, undoOffer } from '../state/undoOffer';
import { DispatchDesk } from './DispatchDesk';
import { linkVehicle, messaging } from './playOffice';

type Move = [weight: number, name: string, make: () => unknown];

/** What the phone knows of the driver's message, and the office does not. */
interface Sent {
  vehicleId: number;
  title: string;
  pictures: string[];
  /**
   * The office's id of the message that this one replies to.
   */
  answers?: number;
}

/** The content of the message's pictures. */
const picturesOf = ({ message }: Message) =>
  Object.values(message.atch ?? {}).flatMap((attachment) =>
    'data' in attachment ? readFileSync(attachment.data.replace('file://', ''), 'utf8') : [],
  );

/** A driver and his office write to each other, as the dice decide, over a network that comes and goes. */
export class Walk {
  /** All steps of the walk, to find out what went wrong. */
  readonly story: string[] = [];
  private readonly desk = new DispatchDesk();
  /** The driver's messages by their `vehicleMessageId`. */
  private readonly sent = new Map<number, Sent>();
  /**
   * The driver's marks by message id, kept apart from the store so that `compare` can find a mark
   * that got lost there.
   */
  private readonly favorites = new Set<number>();
  private readonly deleted = new Set<number>();
  /**
   * The list as the last check found it; the next check looks for losses against it.
   */
  private before: readonly Message[] = [];
  /** What the dialog of new messages has to say, one after the other. */
  private toldBefore: readonly NotificationMessage[] = [];
  private isOnline = true;
  /**
   * What a restart finds as the saved state. It can lag behind the store, as `move` does not save
   * each time.
   */
  private saved: unknown;
  private pictures = 0;

  constructor(private readonly dice: Dice) {}

  async go(moves: number): Promise<void> {
    await this.begin();
    for (let move = 0; move < moves; move++) {
      await this.move();
      if (this.dice.between(1, 15) === 1) await this.rest();
    }
    // However the dice fall, the walk ends with a full comparison.
    await this.rest();
  }

  private async begin(): Promise<void> {
    // With a lead of 50 the office's times are 50 seconds later than the phone's; a negative lead
    // puts the phone ahead.
    this.desk.lead = this.dice.pick([0, 0, 0, 50, 3600, -50, -3600]);
    this.desk.unreadStatus = this.dice.pick(['DELIVERED', 'DELIVERED', 'NEW', undefined]);
    this.story.push(`The phone's clock is ${this.desk.lead} seconds behind`);
    this.story.push(`The office's lists call an unread message ${this.desk.unreadStatus}`);
    // The clock starts at a fixed time, and moves and rests only put it forward.
    vi.setSystemTime('2026-01-05T06:00:00Z');
    store.dispatch({ type: 'CLEAR_STORAGE' });
    linkVehicle(12);
    await (await getMessagingDb()).recreate();
    // The message is queued at the desk and the call rejects as if the network were away. The
    // answer comes later through `goOn`, which hands it to the receiver. Other types of message
    // are rejected too, but not queued.
    vi.spyOn(BFFClient, 'sendMessage').mockImplementation((message) => {
      if (['SEND MESSAGE', 'UPDATE_MESSAGE', 'GET MESSAGES'].includes(message.messageType))
        this.desk.queue.push(message);
      return Promise.reject(waitsForNetwork);
    });
    vi.spyOn(BFFClient, 'getWaitingContexts').mockImplementation(async () => this.desk.contexts);
    vi.spyOn(files, 'readBase64').mockResolvedValue('YWJj');
    this.allowMessages();
    await this.startApp();
    // A restart among the first moves already needs a state to load.
    this.save();
  }

  private allowMessages(): void {
    const { atWork } = store.getState().config;
    setSlices(store, { config: { atWork: { ...atWork, textMessaging: 'Available' } } });
  }

  /** He ends his shift, and works in another vehicle or comes back into this one. */
  private async changeVehicle(): Promise<void> {
    const { desk } = this;
    await act(async () => {
      // A deletion that could still be undone is reported while the former vehicle is linked and
      // its id is still in the state.
      store.dispatch(undoOffer.settle());
      store.dispatch({ type: 'LOGOUT' });
    });
    // From here on a restart loads the state after the logout, not one from the time before it.
    this.save();
    desk.turnTo(this.dice.pick([12, 13]));
    this.story.push(`  ${desk.vehicleId}`);
    // The next checks must not look for the former vehicle's messages and notices in the new one.
    this.before = [];
    this.toldBefore = [];
    await act(async () => {
      linkVehicle(desk.vehicleId);
      this.allowMessages();
    });
    await this.connect(this.isOnline);
  }

  private async startApp(): Promise<void> {
    const parts = [<MessagesLoader key="loader" />, <NewMessageDialog key="dialog" />];
    await act(async () => void renderInApp(store, parts));
    // Notices that are there at the start are the ones that `checkDialog` expects to stay.
    this.toldBefore = messaging().notificationMessages;
    await this.connect(this.isOnline);
  }

  private async connect(isOnline: boolean): Promise<void> {
    this.isOnline = isOnline;
    const pubnub = { pubnubState: 'feature_subscribed', pubnubConnectedState: isOnline } as const;
    await act(async () => setSlices(store, { pubnub }));
    await this.settle();
  }

  /** Waits until all changes of the database are done. */
  private settle(): Promise<void> {
    return act(async () => {
      // The office's ids begin at 101, so 0 is the id of none of its messages. Only the end of
      // these updates matters.
      await store.dispatch(messagingDbActionThunks.updateMessageFields(0, 'DELETE_FAVORITE', 0));
      await store.dispatch(messagingDbActionThunks.updateMessageFields(0, 'DELETE_FAVORITE', 0));
    });
  }

  private async move(): Promise<void> {
    // A move is in the list as often as its weight says: with 6 against 2 the office writes three
    // times as often as it reads. The list is made anew for each move, since it depends on the
    // state.
    const [, name, make] = this.dice.pick(this.moves.flatMap((move) => Array<Move>(move[0]).fill(move)));
    this.story.push(name);
    // A step of 0 lets two messages carry the same time, so that their order must come from their
    // ids.
    vi.setSystemTime(Date.now() + 1000 * this.dice.pick([0, 1, 20, 400]));
    await act(async () => void (await make()));
    await this.settle();
    this.checkOwnMarks();
    this.checkDialog();
    // The app saves its state a moment later, and may be ended before. But not while the driver can still undo a
    // deletion.
    if (messaging().deleteMessageId !== undefined || this.dice.between(1, 4) > 1) this.save();
  }

  private save(): void {
    // The way through JSON drops undefined fields, as saving does, and makes a copy that later
    // changes of the store cannot reach.
    this.saved = JSON.parse(JSON.stringify(messagingTransform.save(messaging())));
  }

  private get moves(): Move[] {
    const { desk, dice } = this;
    const { messages } = messaging();
    const moves: Move[] = [
      [6, 'the office writes', () => desk.write(dice.pick(['OK', 'Gate 4', 4711]))],
      [2, 'the office reads', () => desk.read()],
      [3, 'the office makes a list', () => desk.makeList()],
      [4, 'a list is sent', () => desk.sendList()],
      [6, 'he writes', () => this.write()],
      [1, 'he takes it back', () => this.undo()],
      [2, 'the app is ended and started', () => this.restart()],
      [1, 'he changes his vehicle', () => this.changeVehicle()],
      [1, 'a quarter of an hour passes', () => vi.setSystemTime(Date.now() + 900_000)],
    ];
    if (screen.queryByTestId('newMessageDialog'))
      moves.push([2, 'he waves the dialog away', () => this.wave()]);
    // Offline, the channel and the queue stand still and only fill up, so that much arrives at
    // once when the network is back.
    if (this.isOnline) {
      moves.push([14, 'the phone hears the office', () => desk.deliver()]);
      moves.push([1, 'the phone hears the office twice', () => desk.deliver(true)]);
      moves.push([12, 'the phone reports', () => desk.goOn()]);
      moves.push([2, 'the network goes', () => this.connect(false)]);
    } else moves.push([8, 'the network comes', () => this.connect(true)]);

    const written = desk.messages.filter(({ box }) => box === 'Inbox');
    if (written.length > 0) {
      // The newest message is favoured. Among four, fair dice pick it in five of eight cases: one
      // half directly, and a quarter of the other half.
      const { ServerMsgId: id } = dice.pick([dice.pick(written), written.at(-1)!]);
      moves.push([2, `the office withdraws ${id}`, () => desk.withdraw(id)]);
    }
    // A message that the office has not yet confirmed has no id, and so cannot be chosen for
    // deleting or liking.
    const known = messages.flatMap(({ messageId }) => messageId ?? []);
    if (known.length > 0) {
      const [id, place] = [dice.pick(known), dice.between(0, messages.length - 1)];
      moves.push([
        4,
        `he reads from ${place} on`,
        () => store.dispatch(updateInboxReadStatus(place, messages)),
      ]);
      moves.push([2, `he deletes ${id}`, () => this.delete(id)]);
      moves.push([1, `he likes ${id}`, () => this.like(id)]);
    }
    return moves;
  }

  private async write(): Promise<void> {
    const { dice } = this;
    // The counter runs through the whole walk, so no two pictures share a name.
    const pictures = Array.from({ length: dice.pick([0, 0, 1, 2]) }, () => `${++this.pictures}.png`);
    const text = dice.pick(pictures.length > 0 ? ['', 'Damaged'] : ['OK', 'Arrived', 'At gate 4']);
    // `find` gives the newest message of the office, as the list begins with the newest. Two of
    // the three choices are no reply at all.
    const answers = dice.pick([
      undefined,
      undefined,
      messaging().messages.find(isInbox)?.messageId ?? undefined,
    ]);
    // The folder is removed right after sending. The app must have copies of its own by then, or
    // `picturesOf` finds no files to read later.
    const camera = mkdtempSync(join(tmpdir(), 'camera-'));
    const images = pictures.map((name) => ({ path: join(camera, name), mime: 'image/png' }));
    // Each file contains its own name, by which `picturesOf` tells the pictures apart.
    for (const [index, { path }] of images.entries()) writeFileSync(path, pictures[index]!);
    const addressee = { id: '7', title: 'Marta' };
    await store.dispatch(sendDraft({ text, addressee, images, replyMessageId: answers }));
    // As the system does when it needs the room.
    rmSync(camera, { recursive: true });
    // The number is read before the desk can take the message from its queue. A refusal must also
    // be noted by then, as the desk looks it up when it takes the message.
    const number = this.desk.lastNumber;
    this.sent.set(number, { vehicleId: this.desk.vehicleId, title: addressee.title, pictures, answers });
    if (dice.between(1, 8) > 1) return;
    this.story.push('  which is refused');
    this.desk.refused.add(number);
  }

  /** Behind the message on view one other keeps its words. Several are one notice, which comes only once. */
  private wave(): void {
    const notice = { txt: 'new message.', priority: true };
    const [shown, ...behind] = messaging().notificationMessages;
    // After A, with B behind it, comes B. With B and C behind it comes the notice alone. If the
    // notice itself is on view, nothing follows several others.
    const others = shown?.txt === notice.txt ? [] : [notice];
    this.toldBefore = behind.length > 1 ? others : behind;
    fireEvent.click(screen.getByText('Cancel'));
    expect(messaging().notificationMessages, 'what he is told next').toEqual(this.toldBefore);
  }

  private like(id: number): void {
    // `delete` tells whether the message was a favourite, so the same move sets the mark or
    // removes it. Only setting it can be undone.
    if (this.favorites.delete(id)) void store.dispatch(removeFavorite(id));
    else {
      store.dispatch(undoOffer.addFavorite(id));
      this.favorites.add(id);
    }
  }

  private delete(id: number): void {
    this.deleted.add(id);
    store.dispatch(undoOffer.deleteMessage(id));
  }

  private undo(): void {
    // Undoing clears both ids in the store, so they are read first to correct the walk's own
    // record.
    const { markFavoriteMessageId, deleteMessageId } = messaging();
    if (markFavoriteMessageId !== undefined) this.favorites.delete(markFavoriteMessageId);
    if (deleteMessageId !== undefined) this.deleted.delete(deleteMessageId);
    store.dispatch(undoOffer.undo());
  }

  private async restart(): Promise<void> {
    cleanup();
    // An answer on its way is lost with the app. In half of the cases a refused message goes back
    // to the head of the queue and is asked again.
    this.desk.loseAnswer(this.dice.between(1, 2) === 1);
    if (this.dice.between(1, 2) === 1) await this.loseLastRow();
    const state = messagingTransform.load(this.saved as never) as MessagingState;
    // The saved state replaces the messaging slice, but `loadState` begins anew whatever was
    // saved.
    setSlices(store, { messagingReducer: { ...state, loadState: 'init' } });
    await this.startApp();
  }

  /** As if the app had been ended after the message was queued and before it was stored. */
  private async loseLastRow(): Promise<void> {
    const { lastNumber, vehicleId } = this.desk;
    // Only a row without an id from the office may go. `compare` still expects the message, so the
    // app must restore it.
    const sql = 'DELETE FROM messages WHERE messageId IS NULL AND vehicleMessageId = ? AND vehicleId = ?';
    await (await getMessagingDb()).executeQuery(sql, [lastNumber, vehicleId]);
  }

  /**
   * However late a list comes, read messages stay read, deleted ones stay away, and the driver's messages keep their
   * pictures.
   */
  private checkOwnMarks(): void {
    const { messages } = messaging();
    const known = new Map(messages.map((message) => [message.messageId, message]));
    for (const message of this.before) {
      const now = known.get(message.messageId);
      // A message may leave the list, as when it is deleted or withdrawn. Those without an id
      // share the key null in the map and cannot be told apart.
      if (!now || now.messageId === null) continue;
      const isNews = message.messageStatus === 'Read' && now.messageStatus !== 'Read';
      const held = picturesOf(now);
      // Pictures may be added but not lost: if 1.png and 2.png have become 2.png, this gives
      // 1.png.
      const lost = picturesOf(message).filter((picture) => !held.includes(picture));
      // The id stands on both sides so that a failure shows which message it was.
      expect([now.messageId, isNews, lost]).toEqual([now.messageId, false, []]);
    }
    expect([...this.deleted].filter((id) => known.has(id))).toEqual([]);
    this.before = messages;
  }

  /** What the driver is being told does not change under his eyes, whatever comes meanwhile. */
  private checkDialog(): void {
    const { notificationMessages } = messaging();
    // New notices may only be added at the end. If A and B were there, A, B, C passes and A, C
    // fails.
    expect(notificationMessages.slice(0, this.toldBefore.length), 'the dialog').toEqual(this.toldBefore);
    this.toldBefore = notificationMessages;
  }

  /** Waits until everything has arrived, and the office has sent a list of its messages. */
  private async rest(): Promise<void> {
    // The office must learn of the last deletion before its list is made, or it would still hold a
    // message that the phone no longer shows.
    await act(async () => store.dispatch(undoOffer.settle()));
    await this.connect(true);
    await this.arrive();
    this.story.push('rest');
    // This has to come before the next list, which could bring what the channel failed to.
    this.checkHeard();
    vi.setSystemTime(Date.now() + 1000);
    this.desk.makeList();
    await this.arrive();
    this.compare();
    this.checkTold();
  }

  /** What the phone has heard of the office's messages and marks shows without waiting for a list. */
  private checkHeard(): void {
    const { messages, notificationMessages } = messaging();
    // Each notice with words of its own must come from a message heard over the channel; those
    // that only a list has brought share the collective notice.
    const texts = notificationMessages.filter(({ txt }) => txt !== 'new message.');
    expect(texts.length, 'dialogs').toBeLessThanOrEqual(this.desk.heard.size);
    const read = this.desk.messages.filter(({ box, Status }) => box === 'Outbox' && Status === 'READ');
    const unread = messages.filter(({ messageStatus }) => messageStatus === 'Delivered');
    expect(
      unread.filter(({ messageId }) => read.some(({ ServerMsgId }) => ServerMsgId === messageId)),
      'what the office has read',
    ).toEqual([]);
  }

  /** The driver hears of every unread message, also if only a list has brought it. */
  private checkTold(): void {
    const { messages, notificationMessages } = messaging();
    const words = notificationMessages.map(({ txt }) => txt);
    // Messages are matched by their words, so one notice "OK" covers two unread messages with that
    // text.
    const untold = unreadRun(messages).unread.filter(({ message }) => !words.includes(message.txt ?? ''));
    expect(untold.length === 0 || words.includes('new message.'), 'is told of all').toBe(true);
  }

  private async arrive(): Promise<void> {
    for (let rounds = 0; !this.desk.isQuiet; rounds++) {
      // Without a limit, a phone that answers each answer with a new request would keep the test
      // running for ever.
      if (rounds > 2000) throw new Error('The phone never stops asking');
      await act(async () => {
        // A request needs two rounds, one to be taken and one to be answered. A list made by
        // `goOn` can be sent and delivered in the same round.
        this.desk.goOn();
        this.desk.sendList();
        this.desk.deliver();
      });
      await this.settle();
    }
  }

  private compare(): void {
    // Messages of the same second are ordered by id, which grows with each message filed.
    const held = [...this.desk.messages].sort(
      (one, other) => one.Time - other.Time || one.ServerMsgId - other.ServerMsgId,
    );
    const atOffice = held.map(({ ServerMsgId: id, Text, Status, box, vehicleMessageId = 0 }) => {
      // The office's own messages have no number from the phone. They look up 0, find nothing, and
      // so expect neither title nor pictures.
      const { title, pictures = [], answers } = this.sent.get(vehicleMessageId) ?? {};
      const isRead = Status !== 'DELIVERED';
      // For the office's message it only counts whether it was answered; for the driver's, which
      // message it answers.
      const link = box === 'Inbox' ? Status === 'REPLIED' : answers;
      return { id, Text: String(Text), isRead, isFavorite: this.favorites.has(id), title, pictures, link };
    });
    const { messages } = messaging();
    const unsent = messages.filter(({ messageId }) => messageId === null);
    // Only refused messages may still lack an id at rest, and only those written in the vehicle
    // now linked.
    const refused = [...this.sent].filter(
      ([number, { vehicleId }]) => this.desk.refused.has(number) && vehicleId === this.desk.vehicleId,
    );
    expect(
      unsent.map(({ vehicleMessageId, messageStatus }) => [vehicleMessageId, messageStatus]).reverse(),
      'what the driver knows not to have arrived',
    ).toEqual(refused.map(([number]) => [number, 'Failed']));
    const accepted = messages.filter((message) => !unsent.includes(message));
    const onPhone = accepted.map((message) => ({
      id: message.messageId,
      Text: message.message.txt,
      isRead: message.messageStatus === 'Read',
      isFavorite: isFavorite(message),
      title: message.message.title ?? undefined,
      pictures: picturesOf(message),
      link: isInbox(message) ? !!message.relatedMessageId : (message.relatedMessageId ?? undefined),
    }));
    // The phone lists the newest first and the office's list here begins with the oldest, so one
    // of them is turned round.
    expect(onPhone.reverse(), 'what the phone shows').toEqual(atOffice);
  }
}
