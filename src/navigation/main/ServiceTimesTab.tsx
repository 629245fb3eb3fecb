import type { PageProps } from '@/core/pages/pageRegistry';
import { ServiceTimesPage } from '@/servicetimes/screens/ServiceTimesPage';
import { HeaderBar } from './HeaderBar';

/** The driving times with the main screen's own bar, which on a phone scrolls away with the page. */
export function ServiceTimesTab({ navigation }: PageProps) {
  return <ServiceTimesPage navigation={navigation} appBar={<HeaderBar navigation={navigation} isInPage />} />;
}
