/** Server records are stored as they come: they may carry more fields than named here. */
export type AsSent = { [field: string]: any };

/** A row but for some fields: the device adds them, or keeps them in another form than the server sends. */
export type Without<Row, Field> = { [Name in keyof Row as Name extends Field ? never : Name]: Row[Name] };

/** Flags of a record that was made or changed on the device. */
export type RecordMeta = {
  new?: boolean;
  /** The server cannot have the new record yet. Those that earlier versions made lack it, sent or not. */
  neverSent?: boolean;
  updated?: boolean;
  delete?: boolean;
  /** Set by the server on a form that it deleted. */
  softDeleted?: boolean;
  /** A timeline event that the server has. It stays until the server's copy comes to take its place. */
  redundant?: boolean;
  /** A timeline event that is never sent. */
  localOnly?: boolean;
};
