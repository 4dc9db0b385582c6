/** A photo's name is the id of its file with an extension. */
export const fileIdOf = (name: string): string => name.split(".")[0] ?? name;

/** The address of a file. The app reads only the id from it, and takes addresses of another form for missing files. */
export const fileAddress = (nameOrId: string): string =>
  `http://127.0.0.1:1330/api/files/${fileIdOf(nameOrId)}`;
