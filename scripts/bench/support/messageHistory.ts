const now = Math.floor((Date.now() - Date.UTC(2000, 0, 1)) / 1000);

/** `count` text messages from the office, one every half hour, all read. The newest begins with "Stop 1:". */
export const messageHistory = (count: number) =>
  Array.from({ length: count }, (_, index) => ({
    ServerMsgId: index + 1,
    Text: `Stop ${count - index}: ${'as planned. '.repeat(1 + ((count - index) % 7))}`,
    Addressee: 7,
    Time: now - (count - index) * 1800,
    Status: 'READ',
  }));
