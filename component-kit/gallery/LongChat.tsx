import { memo } from 'react';
import { FlatList, View } from 'react-native';
import { TextBubbleV2 } from '../chat/TextBubbleV2';
import { picture, say } from './samples';

const messages = Array.from({ length: 1000 }, (_, index) => index);
const photo = { url: picture, downloaded: true, width: 400, height: 300 };

/** For the profiler: a long conversation with quotes, links and pictures. */
export function LongChat() {
  return (
    <FlatList
      testID="longList"
      data={messages}
      keyExtractor={String}
      renderItem={({ item }) => <Message index={item} />}
    />
  );
}

/** `memo`, because the list renders all its visible rows again whenever a few new ones appear. */
const Message = memo(function Message({ index }: { index: number }) {
  const isOwn = index % 3 === 0;
  const text = `${index + 1} ${say(index % 2 ? 'long' : 'short')}${index % 7 ? '' : ' https://example.com/'}`;
  return (
    <View style={{ padding: 8 }}>
      <TextBubbleV2
        type={isOwn ? 'send' : 'received'}
        roleType={isOwn ? 'driver' : 'dispatcher'}
        status="Read"
        name={say('driver')}
        replyContent={index % 5 ? undefined : { name: say('driver'), messageType: 'text', text: say('long') }}
        content={{ text, images: index % 11 ? [] : [photo] }}
        timeStamp="10:25"
        onPress={() => {}}
      />
    </View>
  );
});
