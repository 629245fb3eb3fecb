import { WebView } from 'react-native-webview';

export interface WebPageProps {
  uri: string;
  /** Called when the page opens another address, and again when that is loaded. */
  onNavigation: (state: { url: string; loading: boolean }) => void;
}

/** A web page inside the app. */
export function WebPage({ uri, onNavigation }: WebPageProps) {
  return (
    <WebView
      androidLayerType="software"
      source={{ uri }}
      onNavigationStateChange={({ url, loading }) => onNavigation({ url, loading })}
    />
  );
}
