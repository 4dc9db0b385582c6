/*
 * Supplies the European Portuguese catalogue, which catalogue.ts imports on demand.
 */
import type { Catalogue } from "../catalogue.ts";

export const ptPT: Catalogue = {
  area: {},
  module: {},
  inline: {},
};
