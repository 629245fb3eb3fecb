/*
 * Reads the group name from the address hash, picks the matching component and renders it under a
 * row of links. A link only writes the hash; the `hashchange` event then brings the new name back
 * through `useHash`, so the address is the single source of truth. The long lists load on demand
 * and replace the whole page, links included, so one leaves them by changing the address.
 */
import { type ComponentType, lazy, Suspense, useEffect, useState } from 'react';
import { ScrollView, View } from 'react-native';
import { Link } from '../basics/Link';
import { Attachments } from './Attachments';
import { Bars } from './Bars';
import { Buttons } from './Buttons';
import { Cards } from './Cards';
import { Chat } from './Chat';
import { Dates } from './Dates';
import { Icons } from './Icons';
import { Indicators } from './Indicators';
import { Inputs } from './Inputs';
import { Markers } from './Markers';
import { Notices } from './Notices';
import { Overlays } from './Overlays';
import { Rows } from './Rows';
import { SidePanel } from './SidePanel';
import { Texts } from './Texts';
import { Timers } from './Timers';

/**
 * Each key serves as the hash and as the link label, and the order here is the order of the links.
 */
const groups: Readonly<Record<string, ComponentType>> = {
  texts: Texts,
  buttons: Buttons,
  icons: Icons,
  inputs: Inputs,
  dates: Dates,
  rows: Rows,
  cards: Cards,
  bars: Bars,
  notices: Notices,
  overlays: Overlays,
  side: SidePanel,
  chat: Chat,
  attachments: Attachments,
  indicators: Indicators,
  timers: Timers,
  markers: Markers,
};

/** Groups that fill the screen and scroll themselves. */
const lists: Readonly<Record<string, ComponentType>> = {
  'long-list': lazy(() => import('./LongList').then(({ LongList }) => ({ default: LongList }))),
  'long-chat': lazy(() => import('./LongChat').then(({ LongChat }) => ({ default: LongChat }))),
};

/** Shows every component of the kit in its states. The address selects the group: `#buttons`. */
export function Gallery() {
  const name = useHash() || 'texts';
  // Looked up before `groups`, because a virtualized list inside the `ScrollView` below would lose
  // its windowing.
  const List = lists[name];
  if (List) {
    return (
      <Suspense>
        <List />
      </Suspense>
    );
  }
  // An unknown name, such as `#nope`, falls back to the texts.
  const Group = groups[name] ?? Texts;
  return (
    <ScrollView style={{ flex: 1, backgroundColor: '#fff' }}>
      <View style={{ flexDirection: 'row', flexWrap: 'wrap', columnGap: 16, padding: 16 }}>
        {[...Object.keys(groups), ...Object.keys(lists)].map((group) => (
          <Link
            key={group}
            variant="body2"
            onClick={() => {
              location.hash = group;
            }}
          >
            {group}
          </Link>
        ))}
      </View>
      <View key={name} style={{ padding: 16, gap: 24 }}>
        <Group />
      </View>
    </ScrollView>
  );
}

function useHash(): string {
  const [hash, setHash] = useState(location.hash);
  // Subscribes once; the cleanup must pass the same `follow` function, or the listener would stay.
  useEffect(() => {
    const follow = () => setHash(location.hash);
    window.addEventListener('hashchange', follow);
    return () => window.removeEventListener('hashchange', follow);
  }, []);
  // Drops the leading `#`: `#long-list` gives `long-list`, and an empty hash stays empty.
  return hash.slice(1);
}
