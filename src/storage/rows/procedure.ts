/** A procedure as the server sends it. The campaign of the same id says what it offers. */
export type Procedure = {
  id: number;
  name: string;
  isAssigned?: boolean;
  isDeleted?: boolean;
  [field: string]: any;
};
