import type { ImageStyle, StyleProp } from 'react-native';

/** A picture or document of a chat message. */
export interface BubbleImage {
  url: string;
  /** A small PNG in base64, shown until the picture itself is on the device. */
  thumb?: string;
  downloaded?: boolean;
  height?: number;
  width?: number;
  /** Takes the place of the size that a single picture has by itself. */
  style?: StyleProp<ImageStyle>;
  fileName?: string;
  file_url?: string;
  /** It has no picture to show, but a name. A PDF is known by that name. */
  isDocument?: boolean;
  /** The document asks for a password. */
  isProtected?: boolean;
}

/** What a chat bubble shows. Callers keep more fields in it and get them back when the driver replies. */
export interface BubbleContent {
  /** The message, or what is written under its pictures. */
  text?: string;
  images?: readonly BubbleImage[];
}
