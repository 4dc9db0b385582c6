import Fuse from "fuse.js/basic";
import { Util_sleep } from "../../../base/util/async.ts";
import { Util_sorted } from "../../../base/util/collections.ts";
import { Util_latest } from "../../../base/util/latest.ts";
import {
  Util_compareTexts,
  Util_meantFirst,
  Util_plainText,
  Util_searchedText,
} from "../../../base/util/texts.ts";
import { resemblance } from "../../../shared/search-by-name.ts";

const resultsAtMost = 100;
const portionSize = 500;
const millisecondsAtATime = 8;

type Entry<Item> = { item: Item; name: string; words: number };
type Match<Item> = { item: Entry<Item>; score?: number };

/** Searches a long list by name while the person goes on typing. */
export class NameIndex<Item extends { name: string }> {
  private readonly entries: Entry<Item>[];
  private readonly matchers: Fuse<Entry<Item>>[] = [];
  private readonly startSearch = Util_latest();

  constructor(
    items: readonly Item[],
    private readonly now = () => performance.now(),
  ) {
    const sorted = Util_sorted(items, (a, b) => Util_compareTexts(a.name, b.name));
    this.entries = sorted.map((item) => ({
      item,
      name: Util_plainText(item.name),
      words: item.name.split(" ").length,
    }));
  }

  /**
   * Shows the best matches, best first, and the first names for the empty text. Those that have the text in their
   * name come at once. The others take long to find: input comes first, and a new search ends this one.
   */
  async find(typed: string, show: (results: Item[]) => void): Promise<void> {
    const text = Util_searchedText(typed);
    const isLatest = this.startSearch();
    const containing = this.containing(typed);
    if (containing.length > 0) show(containing);
    if (containing.length === resultsAtMost || text === "") return;

    const resembling: Match<Item>[] = [];
    let pauseAt = this.now() + millisecondsAtATime;
    for (let from = 0; from < this.entries.length; from += portionSize) {
      if (this.now() > pauseAt) {
        await Util_sleep(0);
        if (!isLatest()) return;
        pauseAt = this.now() + millisecondsAtATime;
      }
      resembling.push(...this.matcher(from).search(text));
    }
    const found = new Set([...containing, ...resembling.sort(byScore).map(({ item: { item } }) => item)]);
    show([...found].slice(0, resultsAtMost));
  }

  /** The whole name first, then the shorter names. */
  private containing(typed: string): Item[] {
    const wanted = Util_searchedText(typed);
    const byRank: Item[][] = [];
    for (const { item, name, words } of this.entries) {
      if (!name.includes(wanted)) continue;
      const rank = wanted === "" || name === wanted ? 0 : words;
      byRank[rank] ??= [];
      byRank[rank].push(item);
    }
    return Util_meantFirst(byRank.flat(), typed, ({ name }) => name).slice(0, resultsAtMost);
  }

  private matcher(from: number): Fuse<Entry<Item>> {
    this.matchers[from] ??= new Fuse(this.entries.slice(from, from + portionSize), {
      ...resemblance,
      keys: ["name"],
      includeScore: true,
    });
    return this.matchers[from];
  }
}

const byScore = (a: Match<unknown>, b: Match<unknown>) => a.score! - b.score!;
