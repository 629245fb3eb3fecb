/** A tile in a chat bubble, or a picture that fills its parent. */
export const variantType = { PREVIEW: 'preview', VIEW: 'view' } as const;

export type PdfVariantType = (typeof variantType)[keyof typeof variantType];
