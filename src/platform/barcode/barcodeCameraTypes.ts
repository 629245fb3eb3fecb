import type { ReactNode, Ref } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

/** The kinds of barcodes that the camera can tell apart, under the names of the configuration. */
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
  /** `quality` is between 0 and 1. The picture includes its content as base64 text. */
  takePicture(quality: number): Promise<{ uri: string; base64?: string }>;
}

export interface BarcodeCameraProps {
  /** The kinds of barcodes to read, as in `BarcodeScanTypeConstantArray`. An empty list reads none. */
  kinds: readonly string[];
  torch?: boolean;
  /** Called again and again while a barcode is in sight. */
  onRead: (kind: BarcodeKind | undefined, data: string) => void;
  /** Called when there is no camera, or when the driver does not allow it. */
  onError?: (message: string) => void;
  ref?: Ref<BarcodeCameraHandle>;
  style?: StyleProp<ViewStyle>;
  /** Drawn over the picture of the camera. */
  children?: ReactNode;
}
