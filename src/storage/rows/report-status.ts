/**
 * A report status tied to one workflow by `workflowId`; fields not named here are typed `any`.
 */
export type ReportStatus = {
  id: number;
  workflowId: number;
  name: string;
  isActive: boolean;
  isDefault: boolean;
  [field: string]: any;
};
