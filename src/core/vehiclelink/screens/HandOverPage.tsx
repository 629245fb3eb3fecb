import type { ReactNode } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import { SafeAreaContainer } from '../../screens/SafeAreaContainer';
import { BottomBar } from '../../signin/screens/BottomBar';
import { PageTitle } from '../../signin/screens/PageTitle';

export interface HandOverPageProps {
  title: string;
  buttons: ReactNode;
  children: ReactNode;
}

/** The frame of the two pages on which a phone hands a vehicle over. */
export function HandOverPage({ title, buttons, children }: HandOverPageProps) {
  return (
    <SafeAreaContainer>
      <PageTitle>{title}</PageTitle>
      <ScrollView style={styles.content}>{children}</ScrollView>
      <BottomBar>{buttons}</BottomBar>
    </SafeAreaContainer>
  );
}

const styles = StyleSheet.create({ content: { flex: 1 } });
