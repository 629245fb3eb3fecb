/*
 * Draws a progress circle on a panel, either alone or with its title and two values beside it. The
 * tile keeps the props for the panel and the texts and passes the rest on to `ProgressCircle`.
 * `layout` chooses the form; in the wide one, `ExtraInfo` writes the texts that the circle leaves
 * out.
 */
import { type ColorValue, type StyleProp, type TextStyle, View, type ViewStyle } from 'react-native';
import { Typography } from '../basics/Typography';
import { useTranslate } from '../i18n/TranslateContext';
import { TouchablePanel } from '../indicators/Panel';
import { Fonts } from '../themes/Fonts';
import { textStyle, viewStyle } from '../themes/styleOf';
import { ProgressCircle, type ProgressCircleProps, type TimeContent } from './ProgressCircle';
import { progressContentType, tileLayout } from './TimerProps';

export interface CircularProgressTileProps extends ProgressCircleProps {
  layout?: (typeof tileLayout)[keyof typeof tileLayout];
  extraInfoCurrent?: string | number;
  extraInfoMax?: string | number;
  extraInfoTextStyle?: StyleProp<TextStyle>;
  style?: StyleProp<ViewStyle>;
  /** Makes the tile a button. */
  onPress?: () => void;
  hasShadow?: boolean;
}

export function CircularProgressTile({
  layout = tileLayout.basic,
  title,
  extraInfoCurrent,
  extraInfoMax,
  extraInfoTextStyle,
  style,
  onPress,
  hasShadow,
  testID,
  accessibilityLabel,
  ...circle
}: CircularProgressTileProps) {
  // Shared by both layouts. Without `onPress` the panel is disabled, so a tile that does nothing
  // is not offered as a button.
  const panel = { hasShadow, onPress, disabled: !onPress, testID, accessibilityLabel };
  if (layout === tileLayout.basic) {
    // The default sizes come before `circle`, so a caller's `circleSize` or `progressBarWidth`
    // wins over 96 and 8.
    return (
      <TouchablePanel {...panel} style={[styles.basicLayout.panel, style]}>
        <ProgressCircle {...styles.basicLayout.circle} {...circle} title={title} />
      </TouchablePanel>
    );
  }
  // A layout that is neither basic nor big draws nothing.
  if (layout !== tileLayout.big) return null;

  const isTime = circle.contentType === progressContentType.time;
  // The cast relies on `contentType` matching the shape of `content`. For times,
  // `extraInfoCurrent` and `extraInfoMax` are ignored in favour of `timePassed` and `timeTotal`.
  const time = isTime ? (circle.content as TimeContent | undefined) : undefined;
  // The circle gets no title here, because `ExtraInfo` shows it and it would appear twice.
  return (
    <TouchablePanel {...panel} style={[styles.bigLayout.panelHolder, style]}>
      <ProgressCircle {...styles.basicLayout.circle} {...circle} />
      <ExtraInfo
        title={title}
        current={isTime ? time?.timePassed : extraInfoCurrent}
        max={isTime ? time?.timeTotal : extraInfoMax}
        color={circle.contentColor}
        style={extraInfoTextStyle}
      />
    </TouchablePanel>
  );
}

interface ExtraInfoProps {
  title?: string;
  current?: string | number;
  max?: string | number;
  color?: ColorValue;
  style?: StyleProp<TextStyle>;
}

/**
 * A missing value becomes an empty string, so the line reads `Max: ` and not `Max: undefined`.
 */
function ExtraInfo({ title, current = '', max = '', color, style }: ExtraInfoProps) {
  const t = useTranslate();
  const { extraInfo, extraInfoTitle, extraInfoContent } = styles.bigLayout;
  // Without a colour this is false, which React Native skips in a style list. The caller's `style`
  // follows it and can still override the colour.
  const ink = color !== undefined && { color };
  return (
    <View style={extraInfo}>
      <Typography style={[extraInfoTitle, ink, style]}>{title}</Typography>
      <Typography style={[extraInfoContent, ink, style]}>
        {`${t('component_lib.circular_progress.current', 'Current')}: ${current}`}
      </Typography>
      <Typography style={[extraInfoContent, ink, style]}>
        {`${t('component_lib.circular_progress.max', 'Max')}: ${max}`}
      </Typography>
    </View>
  );
}

/**
 * Defined after the components that use it, which works because they read it only when rendering.
 */
const styles = {
  basicLayout: {
    panel: viewStyle({ width: 160, aspectRatio: 0.95, alignItems: 'center', justifyContent: 'center' }),
    circle: { circleSize: 96, progressBarWidth: 8 },
  },
  bigLayout: {
    panelHolder: viewStyle({
      width: 360,
      height: 149,
      paddingStart: 24,
      flexDirection: 'row',
      alignItems: 'center',
    }),
    extraInfo: viewStyle({ marginStart: 21, flexShrink: 1 }),
    extraInfoTitle: textStyle({ fontFamily: Fonts.noto_semiBold, fontSize: 20, lineHeight: 27 }),
    extraInfoContent: textStyle({ fontFamily: Fonts.noto_regular, fontSize: 18, lineHeight: 24.5 }),
  },
};
