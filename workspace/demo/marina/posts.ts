/*
 * Puts together all posts of the marina from three sources: the reports, the files and texts
 * written here. Each post gets an id from uuidOf, an author, a time and fields that depend on its
 * content, mostly the unit it belongs to. Posts about files take their addresses and often their
 * dates from the records in files.ts. References then link a unit to a report that names it. The
 * lists are built once at load, so every call of marina() hands out the same arrays.
 */
import { fileAddress } from "../../areas/file-address.ts";
import type { Post } from "../../records.ts";
import { fileContent, photoContent } from "../building/files.ts";
import { post, touched } from "../building/posts.ts";
import { reportPost } from "../building/reports.ts";
import { uuidOf } from "../building/uuid-of.ts";
import { at } from "../days.ts";
import { liftVideo, papers, pictureOf } from "./files.ts";
import { ann, ben, carla, dan } from "./people.ts";
import { crackedFender, deadPedestal } from "./reports/faults.ts";
import { reports } from "./reports.ts";
import { workflows } from "./workflows.ts";

/**
 * These three ids are constants because comments.ts hangs comments on them; the other ids are made
 * in place. The text given to uuidOf has to differ from post to post.
 */
export const leakPost = uuidOf("leaking wash-down pump");
export const roundPost = uuidOf("where the round starts");
export const slingsPost = uuidOf("new slings");

/**
 * Ids of units that several posts share. They have to match units.ts, and pontoonA is also the 6
 * in the answer to "Which pontoon?" of crackedFender.
 */
const [hoist, generator, pontoonA] = [16, 18, 6];

const texts: Post[] = [
  post(slingsPost, carla, at(-12, "10:20"), {
    contentType: "text",
    unit: hoist,
    text: "New slings fitted today. Old ones are cut up, please don't fish them out of the skip.",
  }),
  post(roundPost, ann, at(-3, "08:15"), {
    contentType: "text",
    procedure: 1,
    text: "From Monday the round starts at the visitors' pontoon: the fuel barge blocks the north gate until ten.\n\nWhoever is first takes the long hook along.",
    ...touched("updated", ann, at(-3, "11:02")),
  }),
  post(uuidOf("regatta"), ben, at(-2, "17:30"), {
    contentType: "text",
    unit: 9,
    text: "Regatta weekend: berths 3 to 8 are booked. Anybody else rafts up on the outside.",
  }),
  post(uuidOf("Heron's tank"), dan, at(-1, "17:45"), {
    contentType: "text",
    unit: 21,
    text: "Left half a tank. The kill cord is in the office drawer.",
  }),
];

/**
 * The leak post says that Carla commented at 12:31 two days ago, which repeats the comment named
 * bearing in comments.ts. The two must agree.
 */
const photos: Post[] = [
  post(uuidOf("washed pontoon"), ben, at(-4, "16:05"), {
    unit: pontoonA,
    ...photoContent(pictureOf("pontoon"), "Pontoon A after the pressure wash"),
  }),
  post(leakPost, dan, at(-2, "11:48"), {
    unit: 13,
    ...photoContent(pictureOf("leak"), "Drips at the elbow when it runs for more than ten minutes"),
    ...touched("commented", carla, at(-2, "12:31")),
  }),
  post(uuidOf("cracked fender"), dan, at(-1, "08:30"), {
    unit: pontoonA,
    ...photoContent(pictureOf("fender"), "A12, seaward side"),
  }),
  post(uuidOf("evening"), ann, at(-15, "20:10"), {
    unit: pontoonA,
    ...photoContent(pictureOf("evening"), "For the web site. Who has a better one?"),
  }),
  post(uuidOf("pedestal A1"), carla, at(-33, "09:40"), {
    unit: pontoonA,
    ...photoContent(pictureOf("pedestal"), "This is how the cable should lie"),
  }),
];

/**
 * The post id derives from the file id, so each paper can have only one post made this way. The
 * order here is the order in the list, whatever the dates.
 */
const papersOfTheGenerator = [
  papers.generatorChecks,
  papers.generatorManual,
  papers.generatorLoad,
  papers.generatorHours,
].map((file) => post(uuidOf(file.fileId), ann, file.createdAt, { unit: generator, ...fileContent(file) }));

/**
 * Unlike a photo or a paper, the video has its fields written out. Its thumbnail is not a frame of
 * the film but the drawing "lift".
 */
const otherMedia: Post[] = [
  post(uuidOf("certificate"), ann, papers.hoistCertificate.createdAt, {
    unit: hoist,
    ...fileContent(papers.hoistCertificate),
  }),
  post(uuidOf("lift video"), ben, liftVideo.createdAt, {
    contentType: "video",
    unit: hoist,
    title: "Kittiwake going up, with the new slings",
    url: fileAddress(liftVideo.fileId),
    thumbnail: `${fileAddress(pictureOf("lift").fileId)}?thumbnail=true`,
    fileSizeInBytes: liftVideo.fileSizeInBytes,
    processingStatus: "complete",
  }),
];

/** A unit that a report names gets a pointer to that report. */
const references = [
  { unit: pontoonA, report: crackedFender },
  { unit: 20, report: deadPedestal },
].map(({ unit, report }) =>
  post(uuidOf(`unit ${unit} in report ${report.id}`), report.author, report.endDate ?? "", {
    contentType: "reportReference",
    unit,
    report: report.id,
    reportTitle: report.title,
    reportClientId: report.clientId,
    reportStatus: report.status,
    reportWorkflowId: report.workflow,
  }),
);

/**
 * An unknown workflow gives an empty name instead of an error.
 */
const nameOf = (workflow: number) => workflows.find(({ id }) => id === workflow)?.name ?? "";

/**
 * A report without a post or a workflow yields an empty array, which flatMap drops. So tapedOff,
 * whose post is undefined, does not show up here. The half-done service does not either, since
 * marina.ts adds it to the seed apart from reports.
 */
export const posts: Post[] = [
  ...reports.flatMap((report) =>
    report.post && report.workflow ? [reportPost(report, nameOf(report.workflow))] : [],
  ),
  ...texts,
  ...photos,
  ...papersOfTheGenerator,
  ...otherMedia,
  ...references,
];
