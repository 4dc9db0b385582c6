/*
 * Turns rows of facts about customers and machines into records for the coffee demo. A row holds
 * its targets, source, kind, key and value; the last step numbers the rows and gives them one
 * shared date. Charts and tables are built first, as plain objects that the rows take as values.
 * Those that compare customers are computed from the customer list, so they follow its order and
 * length.
 */
import { fileAddress } from "../../areas/file-address.ts";
import type { SmartData, SmartDataTarget } from "../../records.ts";
import { at } from "../days.ts";
import { descalerSheet, pictureId, rinseVideo } from "./files.ts";
import { customers } from "./locations.ts";

const location = (id: number): SmartDataTarget => ({ target: "locations", id });
const unit = (id: number): SmartDataTarget => ({ target: "units", id });

/**
 * Targets are a list of groups: two groups of one, as for machines 2 and 3, name either machine,
 * while one group of two ties the fact to machine 3 at place 2.
 */
type Fact = [targets: SmartDataTarget[][], source: string, type: string, key: string, value: unknown];

const everybody = customers.map(({ id }) => [location(id)]);

/**
 * The readings are computed and run from 11.8 to 13.4: index 1 gives 7 % 5 = 2, so 126 tenths or
 * 12.6. Counting in whole tenths and dividing once keeps rounding noise out of the table.
 */
const hardness = {
  columns: [
    { header: "Customer", type: "locationName" },
    { header: "Hardness", type: "hardness", format: "{{value}} °dH" },
  ],
  table: customers.map(({ name }, index) => [name, (118 + ((index * 7) % 5) * 4) / 10]),
  highlightCurrentLocation: true,
};

const cups = {
  chart: { type: "column" },
  xAxis: { categories: ["Mon", "Tue", "Wed", "Thu", "Fri", "Sat"] },
  series: [
    { name: "Last year", data: [212, 198, 220, 231, 260, 340] },
    { name: "This year", data: [230, 205, 228, 240, 301, 372] },
  ],
  tooltip: { valueSuffix: " cups" },
  "pelvard-meta": { highlightOnClick: true, format: { baseIndex: 0, newIndex: 1 } },
};

/**
 * The second customer has a fixed 6180, the sum of the four weeks that its drilldown finds by the
 * id "weeks"; the others get 900 to 5000, such as 4180 for index 2. With max at 6, the axis spans
 * seven of the eleven names.
 */
const cupsByCustomer = {
  chart: { type: "column" },
  xAxis: { categories: customers.map(({ name }) => name), min: 0, max: 6 },
  series: [
    {
      name: "Cups last month",
      data: customers.map((_, index) =>
        index === 1 ? { y: 6180, drilldown: "weeks" } : 900 + ((index * 37) % 11) * 410,
      ),
    },
  ],
  drilldown: {
    series: [
      {
        id: "weeks",
        name: "Cups a week",
        data: [1390, 1520, 1610, 1660].map((cups, index) => [`Week ${index + 1}`, cups]),
      },
    ],
  },
  "pelvard-meta": { scrollEnabled: true },
};

const drinks = {
  chart: { type: "pie" },
  series: [
    {
      name: "Cups",
      data: [
        ["Flat white", 412],
        ["Espresso", 230],
        ["Cappuccino", 385],
        ["Tea", 96],
      ],
    },
  ],
};

/** What people wrote down, what the contract says, and what the machines count. */
const facts: Fact[] = [
  [[[location(2)]], "contract", "heading", "Contract", undefined],
  [[[location(2)]], "contract", "text", "Service", "Full service, until the end of next year"],
  [[[location(2)]], "user", "text", "Contact", "Maureen, mostly there before ten"],
  [[[location(2)]], "user", "text", "Beans", "Canal Yard Dark"],
  [[[location(2)]], "counter", "graph", "Cups a day", cups],
  [[[location(2)]], "counter", "graph", "Drinks", drinks],
  [everybody, "counter", "graph", "Cups by customer", cupsByCustomer],
  [[[location(4)]], "contract", "text", "Service", "Parts are charged"],
  [[[location(7)]], "user", "text", "Parking", "Loading bay behind the church"],
  [[[location(7)]], "user", "text", "Contact", "Émile, or anybody at the bar"],
  [[[location(7)]], "contract", "image", "Front door", { url: fileAddress(pictureId("shop")) }],
  [everybody, "counter", "table", "Water hardness around here", hardness],
  [[[unit(2)], [unit(3)]], "maker", "text", "Pump pressure", "9 bar"],
  [[[unit(2)], [unit(3)]], "maker", "online-pdf", "Descaler", { url: fileAddress(descalerSheet.fileId) }],
  [[[unit(2)], [unit(3)]], "maker", "online-video", "Rinsing", { url: fileAddress(rinseVideo.fileId) }],
  [[[unit(3), location(2)]], "user", "text", "Serial number", "FT3-11873"],
  [[[unit(3), location(2)]], "counter", "text", "Cups so far", "214,300"],
];

/**
 * Ids come from the position, so a row put in the middle renumbers those after it.
 */
export const smartData: SmartData[] = facts.map(([targets, source, type, key, value], index) => ({
  ...{ id: index + 1, type, key, value, source, targets },
  date: at(-90, "12:00"),
}));

export const smartDataOrdering = [
  { source: "user", rank: 1 },
  { source: "contract", rank: 2 },
  { source: "maker", rank: 3 },
];
