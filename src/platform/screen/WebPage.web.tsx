import type { WebPageProps } from './WebPage';

/** For pages of another site, browsers do not report the address, so it stays the first one. */
export function WebPage({ uri, onNavigation }: WebPageProps) {
  return (
    <iframe
      src={uri}
      title={uri}
      sandbox="allow-forms allow-scripts allow-same-origin"
      style={{ flex: 1, border: 0 }}
      onLoad={({ currentTarget }) => onNavigation({ url: addressOf(currentTarget) ?? uri, loading: false })}
    />
  );
}

function addressOf(frame: HTMLIFrameElement): string | undefined {
  try {
    return frame.contentWindow?.location.href;
  } catch {
    return undefined;
  }
}
