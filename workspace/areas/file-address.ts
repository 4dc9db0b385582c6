/** Where the app finds a file: it takes other addresses for missing pictures. */
export const fileAddress = (fileId: string): string => `http://127.0.0.1:1330/api/files/${fileId}`;
