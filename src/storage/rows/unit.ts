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
