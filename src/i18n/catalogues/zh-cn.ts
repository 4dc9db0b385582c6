/*
 * Supplies the Chinese catalogue, which catalogue.ts imports on demand.
 */
import type { Catalogue } from "../catalogue.ts";

export const zhCN: Catalogue = {
  area: {},
  module: {},
  inline: {},
};
