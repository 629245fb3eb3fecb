/*
 * Measures how well the colours of the light theme and of `Colors` stand out from the ground
 * behind them. Two tables pair an ink with its ground, mostly by calling the theme's own style
 * functions, and are filled while the module loads. Both are joined into one list of cases, in
 * which a text needs a ratio of 4.5 to 1 and a glyph 3 to 1. Each case parses its colours into
 * channels, flattens them on the page and compares their luminance. The helpers at the end are
 * hoisted declarations, so a table can call `over` before its definition is reached.
 */
import { expect, it } from 'vitest';
import { Colors } from '../indicators/Colors';
import { colorModes } from '../timers/TimerProps';
import { lightTheme as theme } from './lightTheme';

/**
 * Accepts whatever a style function yields, even undefined; `partsOf` decides at run time what is
 * readable.
 */
type Color = unknown;
/**
 * The key becomes the name of the test case and must be unique within its table: a later spread
 * with the same key replaces the earlier pair, which then goes untested. The same key in both
 * tables does no harm, as with `locked document`.
 */
type Pairs = Record<string, [ink: Color, ground: Color]>;

const { palette, tokens } = theme.colors;
/**
 * Serves as the ground for elements without one of their own, and lies beneath grounds that are
 * partly transparent.
 */
const page = palette.background.paper;

/** Each entry of a table as a separate pair. */
const each = <Entry>(
  name: string,
  table: Readonly<Record<string, Entry>>,
  pair: (entry: Entry) => Pairs[string],
) => Object.fromEntries(Object.entries(table).map(([key, entry]) => [`${name} ${key}`, pair(entry)]));

/**
 * The wider type makes `backgroundColor` optional, so a variant without a ground can be looked up
 * too; its title is then measured on the page.
 */
const buttonGrounds: Readonly<Record<string, { backgroundColor?: Color }>> = theme.Button.variantStyle(theme);
const bubbles = theme.TextBubbleV2.bubbleStyle(theme);
const quotes = theme.AutoLinkTheme.bubbleStyle(theme);
const sentAndReceived = theme.TextBubble.bubbleStyle(theme);
const alertGrounds = theme.Alert.containerBackgroundColor(theme);
/**
 * Keys equal values because `each` names the case by the key but hands only the value to the
 * callback, which needs the state as an index or argument.
 */
const stateColors = { error: 'error', warning: 'warning', success: 'success', info: 'info' } as const;
const dayStyles = theme.CalendarDay;

/** Texts. Those of disabled elements may be pale. */
const texts: Pairs = {
  ...each('tag', theme.Tag.colors, (look) => [look(theme).textColor, look(theme).tagColor]),
  ...each('chip', theme.Chip.colors, (look) => [look(theme).textColor, look(theme).chipColor]),
  ...Object.fromEntries(
    Object.entries(theme.Button.titleStyle(theme)).map(([variant, { color }]) => [
      `button ${variant}`,
      [color, buttonGrounds[variant]?.backgroundColor ?? page],
    ]),
  ),
  ...each('floating button', theme.Fab.colors(theme), (look) => [
    look.contentColor,
    look.backgroundColor(false),
  ]),
  ...each('pressed floating button', theme.Fab.colors(theme), (look) => [
    look.contentColor,
    over(look.backgroundColor(true), look.backgroundColor(false)),
  ]),
  ...each('notice', alertGrounds, (ground) => [theme.Alert.textColor(theme).info, ground]),
  ...each('text in bubble', bubbles, ({ backgroundColor }) => [
    theme.TextBubbleV2.messageStyle(theme).body1.color,
    backgroundColor,
  ]),
  ...each('link in bubble', bubbles, ({ backgroundColor }) => [
    theme.TextBubbleV2.messageStyle(theme).body2.color,
    backgroundColor,
  ]),
  ...each('quote', quotes, ({ backgroundColor }) => [
    theme.AutoLinkTheme.messageStyle(theme).body3.color,
    backgroundColor,
  ]),
  'deleted message': [
    theme.TextBubbleV2.deleteTextStyle(theme).color,
    theme.TextBubbleV2.deleteContainerStyle(theme).backgroundColor,
  ],
  'failed message': [theme.TextBubbleV2.errorStyle(theme).color, page],
  ...each('link in message', sentAndReceived, ({ backgroundColor }) => [
    theme.TextBubble.navigationLinkStyle(theme).color,
    backgroundColor,
  ]),
  ...each('time of message', sentAndReceived, ({ backgroundColor }) => [
    theme.TextBubble.timeStampStyle(theme).color,
    backgroundColor,
  ]),
  ...each('state of message', sentAndReceived, ({ backgroundColor }) => [
    theme.TextBubble.statusTextStyle(theme).color,
    backgroundColor,
  ]),
  ...each('document of message', sentAndReceived, ({ backgroundColor }) => [
    theme.TextBubble.documentTypeStyle(theme).color,
    backgroundColor,
  ]),
  'locked document': [
    theme.ProtectedPdfPreview.info(theme).color,
    theme.ProtectedPdfPreview.container(theme).backgroundColor,
  ],
  'button of locked document': [
    theme.ProtectedPdfPreview.buttonTitle(theme).color,
    theme.ProtectedPdfPreview.container(theme).backgroundColor,
  ],
  'attachments label': [
    theme.AttachedThumbnail.labelStyle(theme).color,
    theme.AttachedThumbnail.containerStyle(theme).backgroundColor,
  ],
  'subtitle of row': [theme.ListItem.subtitleColor(theme), page],
  'subtitle of selected row': [
    theme.ListItem.subtitleColor(theme),
    theme.ListItem.containerStyleSelected(theme).backgroundColor,
  ],
  'subtitle of selected vehicle': [
    theme.ListItemAsset.subtitleStyle(theme).color,
    theme.ListItem.containerStyleSelected(theme).backgroundColor,
  ],
  'subtitle of empty list': [theme.EmptyState.subtitleStyle(theme).color, page],
  'snack bar': [theme.Snackbar.messageColor(theme), theme.Snackbar.containerStyle(theme).backgroundColor],
  'action of snack bar': [
    theme.Snackbar.actionButtonStyle(theme).color,
    theme.Snackbar.containerStyle(theme).backgroundColor,
  ],
  'dialog title': [theme.DialogTitle.contentColor(theme), page],
  'sheet title': [theme.BottomSheet.titleStyle(theme, true).color, page],
  link: [theme.Link.linkColor(theme), page],
  'label of entry': [theme.BottomNavigationAction.labelStyle(theme, true).color, page],
  tab: [theme.Tabs.textStyle(theme).color, page],
  'error under field': [theme.Input.errorTextColor(theme).color, page],
  'error under list': [theme.Select.errorStyle(theme).color, page],
  'chosen day': [dayStyles.label(theme, true).color, dayStyles.selectedDayBackground(theme).backgroundColor],
  'day in period': [dayStyles.label(theme).color, dayStyles.dayInPeriod(theme).backgroundColor],
  'head of calendar': [
    theme.Calendar.headerTitle(theme).color,
    theme.Calendar.headerContainer(theme).backgroundColor,
  ],
  ...each('badge', theme.Badge.badgeStyle(theme), ({ backgroundColor }) => [
    tokens.text.contrast,
    backgroundColor,
  ]),
  ...Object.fromEntries(
    Object.values(colorModes).flatMap((mode) => {
      // The mode is put before each name below, so that the tabs of two modes stay separate
      // entries instead of overwriting one another.
      const colors = Colors[mode];
      return Object.entries<Pairs[string]>({
        tab: [colors.tab_text, colors.tab_background],
        'selected tab': [colors.tabTextSelected, colors.tab_background],
        'info box': [colors.basic_info_box_text, colors.basic_info_box],
        'selected info box': [colors.basic_info_box_selected_text, colors.basic_info_box_selected],
        dropdown: [colors.dropdown_font_color, colors.dropdown_background],
      }).map(([name, pair]) => [`${mode} ${name}`, pair]);
    }),
  ),
};

/** Icons and other shapes. */
const glyphs: Pairs = {
  ...each('icon button', theme.IconButton.colors(theme), (look) => [
    look.icon,
    look.iconContainer(false).backgroundColor,
  ]),
  ...each('pressed icon button', theme.IconButton.colors(theme), (look) => [
    'pressedIcon' in look ? look.pressedIcon : look.icon,
    look.iconContainer(true).backgroundColor,
  ]),
  ...each('notice', stateColors, (type) => [theme.Alert.iconColor(theme)[type], alertGrounds[type]]),
  ...each('empty list', stateColors, (color) => [
    theme.EmptyState.iconColor(theme, color),
    theme.EmptyState.colors(theme, color).backgroundColor,
  ]),
  ...each('state in bubble', theme.MessageStatus.statusIconColor(theme), (color) => [
    color,
    bubbles.send.backgroundColor,
  ]),
  ...each('mark of message', sentAndReceived, ({ backgroundColor }) => [
    theme.TextBubble.favoriteIconColor(theme),
    backgroundColor,
  ]),
  'small delete badge': [
    theme.Thumbnail.badgeIconColor(theme, false),
    theme.Thumbnail.iconButtonStyle(theme, false).backgroundColor,
  ],
  'large delete badge': [
    theme.Thumbnail.badgeIconColor(theme, true),
    theme.Thumbnail.iconButtonStyle(theme, true).backgroundColor,
  ],
  'locked document': [
    theme.ProtectedPdfPreview.lockIcon(theme),
    theme.ProtectedPdfPreview.container(theme).backgroundColor,
  ],
  'entry of tab bar': [theme.BottomNavigationAction.iconColor(theme, false), page],
  'check box': [theme.CheckBox.uncheckedColor(theme), page],
  'finished place on map': [palette.success.contrastText, palette.success.main],
  ...each('warning tab', Colors, (colors) => [colors.tabAlertWarning, colors.tab_background]),
  ...each('alarm tab', Colors, (colors) => [colors.tabAlertFatal, colors.tab_background]),
};

/**
 * The order of a row (kind, name, least ratio, ink, ground) has to match the placeholders in the
 * title and the parameters of the test below. `as const` keeps each row a tuple.
 */
const cases = [
  ...Object.entries(texts).map(([name, pair]) => ['text', name, 4.5, ...pair] as const),
  ...Object.entries(glyphs).map(([name, pair]) => ['glyph', name, 3, ...pair] as const),
];

it.each(cases)('%s: %s stands out by at least %d to 1', (_kind, _name, least, ink, ground) => {
  // The ground is flattened first, because `over` ignores the transparency of its second argument.
  // The ink is then blended with that result, so a half transparent text is judged by what is seen
  // and not by its full colour.
  const below = over(ground, page);
  expect(contrast(over(ink, below), below)).toBeGreaterThanOrEqual(least);
});

/**
 * Channels run from 0 to 255 and may be fractions after blending; alpha runs from 0 to 1.
 */
type Parts = [red: number, green: number, blue: number, alpha: number];

/**
 * Takes an array as finished parts, then tries hex with three or six digits, then an `rgb`
 * notation with exactly four numbers. The rest throws, including undefined and names such as
 * `red`, so a style that lost its colour fails instead of passing unnoticed.
 */
function partsOf(color: Color): Parts {
  const text = String(color);
  // Results of `over` come back here, for instance the ground of a pressed floating button.
  if (Array.isArray(color)) return color as Parts;
  const hex = /^#([\da-f]{3}|[\da-f]{6})$/i.exec(text)?.[1];
  if (hex) {
    // Short digits are doubled: `#0af` gives 00, aa and ff, hence 0, 170, 255 and alpha 1.
    const digits = hex.length === 3 ? [...hex].map((digit) => digit + digit) : (hex.match(/../g) ?? []);
    return [...digits.map((part) => Number.parseInt(part, 16)), 1] as Parts;
  }
  const numbers = text.match(/[\d.]+/g)?.map(Number);
  if (!text.startsWith('rgb') || numbers?.length !== 4) throw new Error(`"${text}" is no colour`);
  return numbers as Parts;
}

/** The visible result of a transparent colour on a background. */
function over(color: Color, ground: Color): Parts {
  const [red, green, blue, alpha] = partsOf(color);
  // The alpha of the ground is not used and the result has alpha 1, so the ground has to be opaque
  // or flattened beforehand.
  const below = partsOf(ground);
  // A mean weighted by alpha: black at 0.5 on white gives 0 * 0.5 + 255 * 0.5 = 127.5 in each
  // channel.
  const mix = (part: number, index: 0 | 1 | 2) => part * alpha + below[index] * (1 - alpha);
  return [mix(red, 0), mix(green, 1), mix(blue, 2), 1];
}

/**
 * Sorting makes the order of the arguments irrelevant and the result at least 1. Equal colours
 * give 1, black on white 1.05 / 0.05 = 21. The defaults of 0 are never used, as the list has two
 * items.
 */
function contrast(one: Parts, other: Parts): number {
  const [darker = 0, lighter = 0] = [luminance(one), luminance(other)].sort((a, b) => a - b);
  return (lighter + 0.05) / (darker + 0.05);
}

/**
 * Runs from 0 for black to 1 for white, since the three weights add up to 1. Alpha is left out, so
 * the parts must be opaque already.
 */
function luminance([red, green, blue]: Parts): number {
  const linear = (part: number) => {
    const share = part / 255;
    // Undoes the sRGB curve, which is a straight line near black: channel 10 (0.0392) is still
    // divided by 12.92, channel 11 (0.0431) takes the power.
    return share <= 0.03928 ? share / 12.92 : ((share + 0.055) / 1.055) ** 2.4;
  };
  return 0.2126 * linear(red) + 0.7152 * linear(green) + 0.0722 * linear(blue);
}
