/** For tests: the files that were opened, and the viewer's error. */
export const fileViewer: { opened: string[]; kinds: (string | undefined)[]; error?: Error } = {
  opened: [],
  kinds: [],
};

export async function openFile(path: string, mimeType?: string): Promise<void> {
  if (fileViewer.error) throw fileViewer.error;
  fileViewer.opened.push(path);
  fileViewer.kinds.push(mimeType);
}
