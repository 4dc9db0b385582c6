/*
 * Supplies the Serbian catalogue, which catalogue.ts imports on demand.
 */
import type { Catalogue } from "../catalogue.ts";

export const srSP: Catalogue = {
  area: {},
  module: {},
  inline: {},
};
