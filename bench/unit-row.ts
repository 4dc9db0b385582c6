/** One of the many units of a large workspace. */
export const unitRow = (id: number) => ({
  id,
  type: id % 40,
  name: `Unit ${id}`,
  data: { image: `https://host/api/files/${id}`, floor: String(id % 12), serialNumber: `SN-${id}` },
  version: 1,
  parents: id ? [Math.floor(id / 10)] : [],
  children: [],
  isDeleted: false,
});
