/** A picture in a browser lives in memory, under an address of its own. */
export async function deleteTemporaryImage(uri: string): Promise<void> {
  if (uri.startsWith('blob:')) URL.revokeObjectURL(uri);
}
