/*
 * Supplies the Ukrainian catalogue, which catalogue.ts imports on demand.
 */
import type { Catalogue } from "../catalogue.ts";

export const uk: Catalogue = {
  area: {},
  module: {},
  inline: {},
};
