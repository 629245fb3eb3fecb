import type { ReactNode, Ref } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

/** Kinds of barcodes that the camera tells apart; the names are those of the configuration. */
export type BarcodeKind =
  | 'UPC_E'
  | 'UPC_A'
  | 'QR_CODE'
  | 'PDF_417'
  | 'ITF'
  | 'EAN_8'
  | 'EAN_13'
  | 'DATA_MATRIX'
  | 'CODE_93'
  | 'CODE_39'
  | 'CODE_128'
  | 'CODEBAR'
  | 'AZTEC';

export interface BarcodeCameraHandle {
  /** From 0 to 1; the picture comes with its content as base64 text. */
  takePicture(quality: number): Promise<{ uri: string; base64?: string }>;
}

export interface BarcodeCameraProps {
  /** What to look for, in the spelling of `BarcodeScanTypeConstantArray`; with an empty list nothing is read. */
  kinds: readonly string[];
  torch?: boolean;
  /** A barcode in sight is read again and again. */
  onRead: (kind: BarcodeKind | undefined, data: string) => void;
  /** There is no camera, or the driver does not let the app use it. */
  onError?: (message: string) => void;
  ref?: Ref<BarcodeCameraHandle>;
  style?: StyleProp<ViewStyle>;
  /** Drawn over the picture. */
  children?: ReactNode;
}
