/*
 * Supplies the Greek catalogue, which catalogue.ts imports on demand.
 */
import type { Catalogue } from "../catalogue.ts";

export const elGR: Catalogue = {
  area: {},
  module: {},
  inline: {},
};
