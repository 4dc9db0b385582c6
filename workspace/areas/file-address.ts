/** A photo's name is the id of its file with an extension. */
export const fileIdOf = (name: string): string => name.split(".")[0] ?? name;

/** Where the app finds a file: it takes other addresses for missing pictures. */
export const fileAddress = (nameOrId: string): string =>
  `http://127.0.0.1:1330/api/files/${fileIdOf(nameOrId)}`;
