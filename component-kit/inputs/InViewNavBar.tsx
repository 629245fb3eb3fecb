/*
 * Shows a row of tabs above a pager and keeps both on the same page. `selectedTab` is the shared
 * state: a press or a new `initialTab` goes through `select`, which also moves the pager, while a
 * swipe arrives from the pager and updates just the state. Either way the caller hears of it
 * through `onTabSelected`.
 */
import {
  Children,
  isValidElement,
  type ReactElement,
  type ReactNode,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Colors } from '../indicators/Colors';
import { Panel } from '../indicators/Panel';
import type { ColorMode } from '../timers/TimerProps';
import type { AlertStyle } from './InViewNavBarTab';
import { InViewNavBarTab } from './InViewNavBarTab';
import { Pager } from './Pager';
import type { PagerHandle } from './PagerProps';

/** The properties of each page that the bar uses. */
export interface InViewNavBarPageProps {
  /** The index of the page. */
  tabId: number;
  tabTitle?: string;
  alertStyle?: AlertStyle;
}

export interface InViewNavBarProps {
  /**
   * Selects a tab on later changes too. If the caller passes 1, the driver swipes to 2 and the
   * caller passes 1 again, page 2 stays, because the value has not changed.
   */
  initialTab?: number;
  onTabSelected?: (tabId: number) => void;
  colorMode?: ColorMode;
  /** The style of the row of tabs. */
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

export function InViewNavBar({
  initialTab = 0,
  onTabSelected,
  colorMode = 'lightMode',
  style,
  children,
}: InViewNavBarProps) {
  // The browser's pager never fills this ref, so calls through it need the `?.`.
  const pager = useRef<PagerHandle>(null);
  const [selectedTab, setSelectedTab] = useState(initialTab);
  // Null, booleans and plain text are dropped. The pager counts positions in the remaining list,
  // so each `tabId` must equal the position there.
  const pages = Children.toArray(children).filter((page): page is ReactElement<InViewNavBarPageProps> =>
    isValidElement(page),
  );

  const select = (tabId: number) => {
    if (tabId !== selectedTab) {
      setSelectedTab(tabId);
      pager.current?.setPage(tabId);
    }
    // Outside the condition, so pressing the selected tab reports it again.
    onTabSelected?.(tabId);
  };

  // biome-ignore lint/correctness/useExhaustiveDependencies: runs only when the caller selects another tab
  useLayoutEffect(() => select(initialTab), [initialTab]);

  return (
    <View style={styles.bar}>
      <Panel
        hasShadow={false}
        style={[styles.tabs, { backgroundColor: Colors[colorMode].tab_background }, style]}
      >
        {pages.map(({ props: { tabId, tabTitle, alertStyle } }) => (
          <InViewNavBarTab
            key={tabId}
            selectedTab={selectedTab}
            tabId={tabId}
            colorMode={colorMode}
            title={tabTitle}
            alertStyle={alertStyle}
            onPress={select}
          />
        ))}
      </Panel>
      <Pager
        ref={pager}
        initialPage={initialTab}
        onPageSelected={(index) => {
          setSelectedTab(index);
          onTabSelected?.(index);
        }}
      >
        {pages}
      </Pager>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { flex: 1 },
  tabs: { flexDirection: 'row', height: 40 },
});
