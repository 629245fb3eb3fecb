/*
 * Splits a message into plain text, web addresses and positions, and draws the latter two as rows
 * that can be pressed. `toWords` does the splitting, then the render turns each word into bare
 * text or a row. Both go through `textOf`, which marks the search hits. A press hands the prepared
 * `value` to `onLink`, not the words on the screen.
 */
import { Fragment, useMemo } from 'react';
import { Pressable, StyleSheet, type TextStyle, View } from 'react-native';
import { Typography } from '../basics/Typography';
import { Icon } from '../icons/Icon';
import { coordinatesMatcher, findLinks } from '../links/findLinks';
import { useTheme } from '../themes/useTheme';
import { searchRuns } from './searchRuns';

interface MessageWordsProps {
  message: string;
  searchWord?: string;
  highlighted: boolean;
  useNavigation: boolean;
  onLink?: (value: string, kind: 'url' | 'latlng') => void;
}

interface Words {
  kind?: 'url' | 'latlng';
  text: string;
  /** Passed to `onLink`. */
  value: string;
}

/** These texts stand for links and positions, and the search of the messages also finds them. */
const linkWords = { url: 'View link', latlng: 'Navigate' };
const linkIcons = { url: 'open-in-new', latlng: 'navigation' };

/** The text of a message. Links and positions are rows with an icon, which can be hit with gloves on. */
export function MessageWords({ message, searchWord, highlighted, useNavigation, onLink }: MessageWordsProps) {
  const theme = useTheme();
  const { ViewLink, TextBubble: styles } = theme;
  // A new search word changes only the marking, so the links are not looked for again.
  const words = useMemo(() => toWords(message, useNavigation), [message, useNavigation]);
  const highlight = styles.searchHighlight(theme, highlighted);
  const textOf = (text: string, style: TextStyle) => (
    <Typography style={[style, ownStyles.text]}>
      {searchRuns(text, searchWord).map((run, index) => (
        <Typography key={index} style={[style, run.isHit && highlight]}>
          {run.text}
        </Typography>
      ))}
    </Typography>
  );

  return words.map(({ kind, text, value }, index) => {
    if (!kind) return <Fragment key={index}>{textOf(text, styles.messageColor(theme))}</Fragment>;
    return (
      <View key={index} style={ViewLink.containerStyle(index)}>
        <Pressable
          testID="textBubbleLink"
          role="button"
          onPress={() => onLink?.(value, kind)}
          style={[ViewLink.linkStyle, ownStyles.target]}
        >
          <Icon color={ViewLink.contentColor(theme)} style={ViewLink.iconStyle}>
            {linkIcons[kind]}
          </Icon>
          {textOf(text, styles.navigationLinkStyle(theme))}
        </Pressable>
      </View>
    );
  });
}

function toWords(message: string, useNavigation: boolean): Words[] {
  const words: Words[] = [];
  for (const { kind, text, target } of findLinks(message, useNavigation ? [coordinatesMatcher] : [])) {
    // Read before any push. While it is plain, more text is appended to it, so a piece of any
    // other kind does not break up the text around it.
    const last = words.at(-1);
    if (kind === 'url') words.push({ kind, text: linkWords.url, value: target });
    else if (kind === 'latlng') {
      // Blanks and plus signs are removed: "+51.2194, +4.4025" becomes "51.2194,4.4025".
      words.push({ kind, text: linkWords.latlng, value: text.replace(/[\s+]/g, '') });
    } else if (last && !last.kind) last.text += text;
    else words.push({ text, value: '' });
  }
  // A single piece has no neighbour, so it keeps its outer blanks.
  if (words.length < 2) return words;
  // Without the blanks and line breaks next to the links.
  return words.map((part) => ({ ...part, text: part.text.trim() })).filter(({ text }) => text !== '');
}

/**
 * The text may shrink, so that a long one wraps beside the icon instead of overflowing the row.
 */
const ownStyles = StyleSheet.create({ target: { minHeight: 44 }, text: { flexShrink: 1 } });
