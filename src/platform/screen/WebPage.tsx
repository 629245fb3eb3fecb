import { WebView } from 'react-native-webview';

export interface WebPageProps {
  uri: string;
  /** The page moves on, or has moved on. */
  onNavigation: (state: { url: string; loading: boolean }) => void;
}

/** A page of the web inside the app. */
export function WebPage({ uri, onNavigation }: WebPageProps) {
  return (
    <WebView
      androidLayerType="software"
      source={{ uri }}
      onNavigationStateChange={({ url, loading }) => onNavigation({ url, loading })}
    />
  );
}
