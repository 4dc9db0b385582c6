/*
 * Supplies the German catalogue, which catalogue.ts imports on demand.
 */
import type { Catalogue } from "../catalogue.ts";

export const deDE: Catalogue = {
  area: {},
  module: {},
  inline: {},
};
