export const question = (id: number, type: string, label: string, fields: object = {}) => ({
  id,
  type,
  label,
  mandatory: false,
  validation: {},
  ...fields,
});

export const options = (...labels: string[]) => ({
  dataSources: labels.map((label, index) => ({ id: index + 1, label, position: index + 1, data: {} })),
});
