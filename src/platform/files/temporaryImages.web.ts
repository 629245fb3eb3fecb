/** In a browser, such a picture is in memory. */
export async function deleteTemporaryImage(uri: string): Promise<void> {
  if (uri.startsWith('blob:')) URL.revokeObjectURL(uri);
}
