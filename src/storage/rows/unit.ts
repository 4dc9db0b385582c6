export type Unit = {
  kind: "KnownUnit";
  id: number;
  type: number;
  name: string;
  data: { image?: string; [field: string]: any };
  version?: number;
  parents: number[];
  children: number[];
  isDeleted: boolean;
  [field: string]: any;
};

/** What the start of work asks of a unit that is not deleted. Short, because phones read thousands of them at once. */
export type ActiveUnit = [id: number, type: number, parents: number[]];
