import type { ImageStyle, StyleProp } from 'react-native';

/** A picture or document of a chat message. */
export interface BubbleImage {
  url: string;
  /** A small PNG as base64 text, shown until the picture is downloaded. */
  thumb?: string;
  downloaded?: boolean;
  height?: number;
  width?: number;
  /** Replaces the default size of a single picture. */
  style?: StyleProp<ImageStyle>;
  fileName?: string;
  file_url?: string;
  /** Has a name but no picture. A PDF is recognised by its name. */
  isDocument?: boolean;
  /** The document needs a password. */
  isProtected?: boolean;
}

/** The content of a chat bubble. Callers may add fields, and get them back when the driver replies. */
export interface BubbleContent {
  /** The text of the message, or the text below its pictures. */
  text?: string;
  images?: readonly BubbleImage[];
}
