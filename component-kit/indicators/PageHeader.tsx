/*
 * Lays out the head of a page: an optional icon, then the avatar, title, status and subtitle, then
 * the action buttons. Most of the look comes from the `PageHeader` part of the theme, while
 * `ownStyles` adds how the parts share the space. `ActionGroup` turns each entry of `actions` into
 * up to three buttons within one common container.
 */
import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Button } from '../basics/Button';
import { Chip } from '../basics/Chip';
import { IconButton } from '../basics/IconButton';
import { Typography } from '../basics/Typography';
import { useTheme } from '../themes/useTheme';
import type { ElementNames } from '../utils/elementNames';
import { elementNames } from '../utils/elementNames';

interface PageAction {
  /** The label of the button. */
  action: string;
  onPress: () => void;
}

/**
 * Each action is optional, and one that is left out draws no button. The names stand for a fixed
 * place and look, not for the order in which they are written.
 */
interface PageActions {
  mainAction?: PageAction;
  altAction1?: PageAction;
  altAction2?: PageAction;
}

export interface PageHeaderProps extends ElementNames {
  title?: string;
  subtitle?: string;
  icon?: ReactNode;
  avatar?: ReactNode;
  statusChip?: string;
  statusChipColor?: string;
  /**
   * Groups are drawn in the order of the array. An empty array still draws the container of the
   * buttons; leave the property out to avoid that.
   */
  actions?: readonly PageActions[];
  /**
   * Selects both the layout of the middle part and the margin of the buttons.
   */
  deviceType?: 'tablet' | 'phone';
  containerStyle?: StyleProp<ViewStyle>;
}

export function PageHeader({
  title,
  subtitle,
  icon,
  avatar,
  statusChip,
  statusChipColor,
  actions,
  deviceType = 'phone',
  containerStyle,
  ...names
}: PageHeaderProps) {
  const theme = useTheme();
  // Some entries are finished styles, others are functions of the theme or the device type, and
  // `actionButtonMargin` is a table by device type. A change of one of them in the theme must keep
  // its kind.
  const styles = theme.PageHeader;
  return (
    <View {...elementNames(names)} style={[styles.containerStyle, containerStyle]}>
      {icon && (
        <IconButton color="outlined" style={styles.iconStyle(theme)}>
          {icon}
        </IconButton>
      )}
      <View style={[ownStyles.fill, styles.centerContainerStyle(deviceType)]}>
        <View style={ownStyles.titleBlock}>
          {avatar && <View style={styles.avatarStyle}>{avatar}</View>}
          <View style={ownStyles.fill}>
            <View style={statusChip ? [styles.chipContainerStyle, ownStyles.titleLine] : undefined}>
              <Typography variant="h5" style={ownStyles.title}>
                {title}
              </Typography>
              {statusChip ? (
                <Chip label={statusChip} color={statusChipColor} containerStyle={styles.actionButtonStyle} />
              ) : null}
            </View>
            {subtitle ? <Typography style={styles.subtitleStyle(theme)}>{subtitle}</Typography> : null}
          </View>
        </View>
        {actions && (
          <View
            style={[
              styles.actionButtonContainerStyle,
              ownStyles.actions,
              styles.actionButtonMargin[deviceType],
            ]}
          >
            {actions.map((group, index) => (
              <ActionGroup key={index} {...group} />
            ))}
          </View>
        )}
      </View>
    </View>
  );
}

/**
 * Returns a fragment, so the buttons of all groups become direct children of the same container
 * and its `rowGap` applies between them across group borders. The main action is the text button
 * and goes without `actionButtonStyle`, which the other two receive.
 */
function ActionGroup({ mainAction, altAction1, altAction2 }: PageActions) {
  const { actionButtonStyle } = useTheme().PageHeader;
  return (
    <>
      {mainAction && (
        <Button variant="text" onPress={mainAction.onPress}>
          {mainAction.action}
        </Button>
      )}
      {altAction1 && (
        <Button variant="outlined" containerStyle={actionButtonStyle} onPress={altAction1.onPress}>
          {altAction1.action}
        </Button>
      )}
      {altAction2 && (
        <Button containerStyle={actionButtonStyle} onPress={altAction2.onPress}>
          {altAction2.action}
        </Button>
      )}
    </>
  );
}

const ownStyles = StyleSheet.create({
  fill: { flex: 1 },
  titleBlock: { flexDirection: 'row', flexGrow: 1, flexShrink: 1 },
  title: { flexShrink: 1 },
  // A long status wraps below a long title.
  titleLine: { flexWrap: 'wrap' },
  actions: { rowGap: 8 },
});
