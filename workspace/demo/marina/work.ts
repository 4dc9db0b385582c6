/*
 * Builds a connected story on each call: two reports, the work that is due, posts, comments,
 * events and notifications. The records point at one another by id, so the order inside the
 * function matters: the reports come first, because the actions, posts and comments read them. The
 * helpers and the PDF stand below the function as constants, so it can only be called once this
 * module has loaded completely. Dates are counted from today.
 */
import { fileAddress } from "../../areas/file-address.ts";
import type { Comment, FileRecord, Post, Report, ScheduledInstance } from "../../records.ts";
import { comment, photo, post, reportPost } from "../building.ts";
import { at } from "../days.ts";
import { ann, ben, carla, dan, dockTeam, workshopTeam } from "./people.ts";

/** What happened at the marina lately, and what is due: seen from today. */
export function marinaWork() {
  // The centre of the story: the follow-up actions, both comments and both events hang on its
  // post. The answers are timed between start and end, and unit 6 is Pontoon A.
  const crackedFender: Report = {
    id: 1,
    clientId: "6a5e0f0e-3c1b-4d5e-9a55-0f6f0b7a1001",
    state: "completed",
    author: dan,
    startDate: at(-1, "07:40"),
    endDate: at(-1, "08:25"),
    workflow: 4,
    workflowVersion: 2,
    procedure: 1,
    status: 40,
    location: 1,
    teamDoneFor: dockTeam,
    post: "2f0d3d52-6a0f-4a43-8d43-7d1c4f5b2001",
    answers: [
      answer("Wind (knots)", "number", 12, at(-1, "07:42")),
      answer("Is it safe to walk the pontoons?", "boolean", true, at(-1, "07:42")),
      answer("Anything damaged or loose?", "boolean", true, at(-1, "08:05")),
      answer("Which pontoon?", "units", [6], at(-1, "08:06")),
      answer("All lifebuoys in place?", "boolean", true, at(-1, "08:21")),
      answer("Visiting boats", "number", 4, at(-1, "08:24")),
    ],
  };
  // The share follows from the rated 480 l/min of unit 10: 455 / 480 × 100 is about 94.8.
  const pumpService: Report = {
    id: 2,
    clientId: "6a5e0f0e-3c1b-4d5e-9a55-0f6f0b7a1002",
    state: "completed",
    author: carla,
    startDate: at(-6, "13:10"),
    endDate: at(-6, "14:45"),
    workflow: 2,
    workflowVersion: 1,
    procedure: 2,
    status: 22,
    location: 1,
    subjectUnitId: 10,
    post: "2f0d3d52-6a0f-4a43-8d43-7d1c4f5b2002",
    answers: [
      answer("Tick what you find", "select", ["Corrosion"], at(-6, "13:30")),
      answer("Is the oil level right?", "boolean", true, at(-6, "13:31")),
      answer("Measured flow (l/min)", "number", 455, at(-6, "14:20")),
      answer("Share of the rated flow (%)", "calculation", 94.8, at(-6, "14:20")),
    ],
  };

  // The id ends in the date of the day, so two rounds never clash as long as their days differ.
  // Map also passes the index and the whole array, but only the day is taken.
  const round = (days: number): ScheduledInstance => ({
    ...due(`pontoon-round-${at(days, "00:00").slice(0, 10)}`, 1, at(days, "06:00"), at(days, "11:00")),
    workflow: 4,
    procedure: 1,
    oncePer: "oncePerTeam",
    frequency: "daily",
    description: "Walk every pontoon before the office opens.",
    teams: [dockTeam],
  });
  // Seven rounds, from today to six days ahead, share schedule 1; the rest count from 2 to 6. In
  // each entry due is spread first, so that the fields after it win. The last two carry the report
  // and the post they came from.
  const scheduledInstances: ScheduledInstance[] = [
    ...[0, 1, 2, 3, 4, 5, 6].map(round),
    {
      ...due("pump-service-south", 2, at(-3, "08:00"), at(2, "17:00")),
      workflow: 2,
      procedure: 2,
      subjectUnitId: 11,
      showOverdue: true,
      description: "Half-yearly service of the fire pump in the south basin.",
      users: [carla],
    },
    {
      ...due("pump-service-yard", 3, at(-14, "08:00"), at(-2, "17:00")),
      workflow: 2,
      procedure: 2,
      subjectUnitId: 13,
      showOverdue: true,
      description: "The wash-down pump was noisy last month. Please look at the bearing.",
      teams: [workshopTeam],
    },
    {
      ...due("hoist-refresher", 4, at(0, "08:00"), at(9, "17:00")),
      workflow: 5,
      procedure: 2,
      oncePer: "oncePerUser",
      description: "Read it again before the lift-out season.",
      users: [ann, ben, dan],
    },
    {
      ...due("replace-fender", 5, at(-1, "09:10"), at(3, "23:59")),
      origin: { report: crackedFender.id, post: crackedFender.post },
      showOverdue: true,
      createdBy: ben,
      description: "Replace the cracked fender at berth A12. There are two spares in the boatyard store.",
      users: [carla],
    },
    {
      ...due("check-cleats", 6, at(-1, "09:15"), at(4, "23:59")),
      workflow: 1,
      procedure: 3,
      origin: { report: crackedFender.id, post: crackedFender.post },
      showOverdue: true,
      createdBy: ben,
      description: "Check the cleats next to A12 as well and report what you find.",
      teams: [dockTeam],
    },
  ];

  // Not in order of date, so whoever shows them has to sort. Most are about a unit, the last one
  // about a procedure instead. The file post reads its id and size from checkList, so that it
  // agrees with the stored file.
  const posts: Post[] = [
    reportPost(crackedFender, "Morning pontoon round"),
    reportPost(pumpService, "Pump service"),
    post("7b9c1b1e-1111-4a6e-8b8a-000000000001", carla, at(-12, "10:20"), {
      contentType: "text",
      unit: 16,
      text: "New slings fitted today. Old ones are cut up, please don't fish them out of the skip.",
    }),
    post("7b9c1b1e-1111-4a6e-8b8a-000000000002", ben, at(-4, "16:05"), {
      unit: 6,
      ...photo("saltmarsh-pontoon", "Pontoon A after the pressure wash"),
    }),
    post("7b9c1b1e-1111-4a6e-8b8a-000000000003", dan, at(-2, "11:48"), {
      unit: 13,
      ...photo("saltmarsh-leak", "Drips at the elbow when it runs for more than ten minutes"),
    }),
    post("7b9c1b1e-1111-4a6e-8b8a-000000000004", ann, at(-20, "09:00"), {
      contentType: "file",
      unit: 18,
      title: "Generator weekly checks.pdf",
      url: fileAddress(checkList.fileId),
      mimeType: "application/pdf",
      fileSizeInBytes: checkList.fileSizeInBytes,
    }),
    post("7b9c1b1e-1111-4a6e-8b8a-000000000005", ann, at(-3, "08:15"), {
      contentType: "text",
      procedure: 1,
      text: "From Monday the round starts at the visitors' pontoon: the fuel barge blocks the north gate until ten.",
    }),
  ];

  // The post is optional in the type of a report, hence the fallback. The report above does set
  // it, so the fallback is not reached here.
  const fender = crackedFender.post ?? "";
  const comments: Comment[] = [
    comment(
      "c0ffee00-0000-4000-8000-000000000001",
      fender,
      ben,
      at(-1, "09:05"),
      "Good spot. Did the boat next to it get scratched?",
    ),
    comment(
      "c0ffee00-0000-4000-8000-000000000002",
      fender,
      dan,
      at(-1, "09:12"),
      "No, there is a hand's width left. I moved its line anyway.",
    ),
  ];
  // Each event repeats the time and the id of an action above: 09:10 for the fender, 09:15 for the
  // cleats. A change there has to be made here too. One is assigned to a person and the other to a
  // team, in different fields. The const assertion keeps the type a literal instead of a plain
  // string.
  const postEvents = [
    {
      id: 1,
      post: fender,
      type: "actionCreated" as const,
      user: ben,
      at: at(-1, "09:10"),
      assignee: carla,
      actionInstance: "replace-fender",
    },
    {
      id: 2,
      post: fender,
      type: "actionCreated" as const,
      user: ben,
      at: at(-1, "09:15"),
      teamAssignee: dockTeam,
      actionInstance: "check-cleats",
    },
  ];
  // Both are unread. The first tells dan, who wrote the report, about ben's comment; the second
  // tells carla about event 1, the fender. The numbers and times have to match the comment and the
  // event they speak of.
  const notifications = [
    {
      id: 1,
      person: dan,
      reason: "CommentedOnYourPost",
      createdAt: at(-1, "09:05"),
      readAt: null,
      comment: comments[0]?.id,
    },
    {
      id: 2,
      person: carla,
      reason: "AssignedAnActionToYou",
      createdAt: at(-1, "09:10"),
      readAt: null,
      event: 1,
    },
  ];
  return {
    reports: [crackedFender, pumpService],
    scheduledInstances,
    posts,
    comments,
    postEvents,
    notifications,
  };
}

/**
 * The type sits next to the value because the value itself may be anything: a number, a boolean or
 * a list.
 */
const answer = (label: string, type: string, value: unknown, timestamp: string) => ({
  label,
  value: { type, value },
  timestamp,
});

/**
 * Takes what differs in every entry and fills in the rest. The two lists are new on each call, so
 * entries do not share them.
 */
const due = (id: string, schedule: number, startDate: string, dueDate: string): ScheduledInstance => ({
  id,
  schedule,
  startDate,
  dueDate,
  showOverdue: false,
  description: "",
  createdBy: ann,
  oncePer: "onlyOnce",
  teams: [],
  users: [],
});

/**
 * A one-page PDF written by hand, with two lines of Helvetica. It has to stand before checkList,
 * which reads it while the module loads.
 */
const pdf = `%PDF-1.4
1 0 obj<</Type/Catalog/Pages 2 0 R>>endobj
2 0 obj<</Type/Pages/Kids[3 0 R]/Count 1>>endobj
3 0 obj<</Type/Page/Parent 2 0 R/MediaBox[0 0 420 200]/Contents 4 0 R/Resources<</Font<</F 5 0 R>>>>>>endobj
4 0 obj<</Length 118>>stream
BT /F 16 Tf 30 150 Td (Every Friday: fuel, oil, coolant, battery,) Tj 0 -26 Td (then ten minutes under load.) Tj ET
endstream endobj
5 0 obj<</Type/Font/Subtype/Type1/BaseFont/Helvetica>>endobj
trailer<</Root 1 0 R>>
`;

/**
 * The size is taken from the text, so it follows when the text changes. This holds while the text
 * is plain ASCII, where one character is one byte; an accented letter would take more bytes than
 * length counts.
 */
export const checkList: FileRecord = {
  fileId: "saltmarsh-generator-checks",
  fileName: "Generator weekly checks.pdf",
  extension: ".pdf",
  mimeType: "application/pdf",
  fileSizeInBytes: pdf.length,
  createdAt: at(-20, "09:00"),
  status: "complete",
  text: pdf,
};
