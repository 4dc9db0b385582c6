/*
 * Fills a page with the shared custom elements in many states, for those inputs that plain markup
 * cannot easily give. The elements are registered first, then fill renders lists and records into
 * containers that the page must already hold, found by their ids. Some elements get their input as
 * properties and others as attributes holding JSON, and a few listeners write a change back so
 * that the element shows it. The dialogs at the end are made only when their buttons are pressed.
 */
import { html, nothing, render, type TemplateResult } from "lit-html";
import { Shared_iconNames } from "../src/shared/icon-names.ts";
import { Noti_NotificationReason } from "../src/shared/notification-reasons.ts";
import { powerBi } from "../src/shared/power-bi.ts";
import { Shared_registerElements } from "../src/shared/register.ts";
import { Shared_workflowIconModes, Shared_workflowIconTypes } from "../src/shared/schemas.ts";

Shared_registerElements();

// The states that take a list, a record or a press. The page itself holds the others.
const people = [
  { userId: 1, name: "Ann Mary Lee", profileCircleColor: "purple", isDeleted: false },
  { userId: 2, name: "Bob Stone", profileCircleColor: "blue", isDeleted: false },
  { userId: 3, name: "Carla Gomez", profileCircleColor: "pink", isDeleted: false },
  { userId: 4, name: "Deleted Dan", profileCircleColor: "green", isDeleted: true },
];
/**
 * The ids overlap with those of people: 1 is both Ann and the night shift, so an id alone does not
 * tell which is meant.
 */
const teams = [
  { id: 1, name: "Night shift", isDeleted: false },
  { id: 2, name: "Body shop", isDeleted: false },
];

/**
 * The container must exist, or rendering throws. A list of templates is rendered in its order.
 */
function fill(id: string, content: TemplateResult | TemplateResult[]): void {
  render(content, document.getElementById(id)!);
}

fill(
  "icons",
  Shared_iconNames.map((name) => html`<quelby-icon icon-name=${name} title=${name}></quelby-icon>`),
);

const minute = 60_000;
/**
 * Minutes from now, negative for the past: -5 / 60 is five seconds ago, 0.5 is thirty seconds
 * ahead, 60 * 49 is 49 hours ahead, and the last two are 40 days ahead and 20 days ago.
 */
const offsets = [-20, -1, -5 / 60, 0, 0.5, 30, 90, 60 * 49, 60 * 24 * 40, -60 * 24 * 20];
fill(
  "times",
  offsets.map((minutes) => {
    const time = new Date(Date.now() + minutes * minute).toISOString();
    return html`<quelby-relative-time lang="en-GB" time=${time}></quelby-relative-time>`;
  }),
);

// One item for each reason, each 50 minutes older than the one before: the fourth is 150 minutes
// old. The second of every three is marked as read, and the attribute holds the word "true" or
// "false".
fill(
  "notifications",
  Noti_NotificationReason.map(
    (reason, index) => html`
      <quelby-notification-item
        lang="en-GB"
        reason=${reason}
        user-name="Ann Mary Lee"
        user-color="purple"
        assignee-name="Bob Stone"
        old-report-status-name="Open"
        new-report-status-name="Checked by the night shift"
        created-at=${new Date(Date.now() - index * 50 * minute).toISOString()}
        read=${index % 3 === 1}
      ></quelby-notification-item>
    `,
  ),
);

/**
 * One template can be used several times, since each place where it is rendered gets nodes of its
 * own.
 */
const boxes = html`<i></i><i></i><quelby-stack-item><i></i></quelby-stack-item>`;
fill("stacks", [
  html`<quelby-stack>${boxes}</quelby-stack>`,
  html`<quelby-stack space="between" align="start">${boxes}</quelby-stack>`,
  html`<quelby-stack vertical space="none" align="end">${boxes}</quelby-stack>`,
  html`<quelby-stack><i></i><quelby-stack-item grow><i style="width: 100%"></i></quelby-stack-item></quelby-stack>`,
]);

// Every mode is combined with every type, and the class on the span lets the page give each mode
// its own background.
fill(
  "workflow-icons",
  Shared_workflowIconModes.flatMap((mode) =>
    Shared_workflowIconTypes.map(
      (type) => html`
        <span class="on-${mode}">
          <quelby-workflow-icon type=${type} mode=${mode} style="--WorkflowIcon-size: 28px"></quelby-workflow-icon>
        </span>
      `,
    ),
  ),
);

const photo = picture(
  `<rect width="320" height="200" fill="#9fc5e8"/><path fill="#6aa84f" d="M0 200L110 70l70 80 50-50 90 100z"/>`,
);
/**
 * As large as the photo and without a background, so that the photo shows through when this lies
 * over it.
 */
const drawing = picture(
  `<path fill="none" stroke="#ed325a" stroke-width="8" d="M70 60c60-50 120 0 80 60S40 110 70 60z"/>`,
);
// The photo alone, with its drawing, within a small box, and cropped to a square by the element's
// own style properties.
fill("photos", [
  html`<quelby-annotated-image src=${photo}></quelby-annotated-image>`,
  html`<quelby-annotated-image src=${photo} annotation=${drawing}></quelby-annotated-image>`,
  html`
    <div style="width: 150px; height: 60px">
      <quelby-annotated-image src=${photo} annotation=${drawing}></quelby-annotated-image>
    </div>
  `,
  html`
    <quelby-annotated-image
      src=${photo}
      annotation=${drawing}
      style="--AnnotatedImage-width: 120px; --AnnotatedImage-height: 120px; --AnnotatedImage-objectFit: cover"
    ></quelby-annotated-image>
  `,
]);

// The dot sets a property, so the element receives the record itself and not a text made of it.
fill(
  "assignable-icons",
  [people[0], teams[0]].map(
    (assignee) => html`<quelby-assignable-icon .assignee=${assignee}></quelby-assignable-icon>`,
  ),
);

// These two elements are already in the page, so their properties are set directly. The second
// shows the empty list.
for (const [id, items] of [
  ["user-list", [...people, ...teams]],
  ["no-users", []],
] as const) {
  Object.assign(document.getElementById(id)!, { items, selected: 1, language: "en-GB" });
}

/**
 * Nobody chosen, the same while disabled, a person, a deleted person and a team.
 */
const selects = [
  { selected: null },
  { selected: null, disabled: true },
  { selected: people[0] },
  { selected: people[3] },
  { selected: teams[0] },
];
// Every attribute but disabled is JSON, so even a plain string arrives in quotes. The listener
// writes the new choice back to the attribute, from which the element takes its selection.
fill(
  "assignee-selects",
  selects.map(
    ({ selected, disabled = false }) => html`
      <quelby-assignee-select
        placeholder=${JSON.stringify("Search for a person or a team")}
        language=${JSON.stringify("en-GB")}
        users=${JSON.stringify(people)}
        teams=${JSON.stringify(teams)}
        selected=${JSON.stringify(selected)}
        disabled=${disabled}
        @onChange=${(event: CustomEvent) =>
          (event.target as Element).setAttribute("selected", JSON.stringify(event.detail))}
      ></quelby-assignee-select>
    `,
  ),
);

/**
 * The users go round 1, 2, 3 by position, except for the fifth answer, whose user 99 is not among
 * the people. The eleven answers lie 300 minutes apart, from 55 hours ago for the first to 5 hours
 * ago for the last.
 */
const answers = [
  ["yes-no", "yes"],
  ["yes-no", "no"],
  ["checkbox", ["a", "b"]],
  ["text-capture", "The seal was wet, so the pump was stopped and the night shift was told"],
  ["number", 1234.5],
  ["number", null],
  ["datetime", { type: "time", time: { hour: 14, minute: 5 } }],
  ["extensible-files", [{ type: "PhotoFile", photo: "p" }]],
  ["signature", "s.png"],
  ["confirmation", true],
  ["reports", ["r"]],
].map(([type, value], index, { length }) => ({
  type,
  value,
  user: index === 4 ? 99 : (index % 3) + 1, // whose profile is gone
  timestamp: new Date(Date.now() - (length - index) * 300 * minute),
}));
// Null becomes nothing, which leaves the attribute out altogether, so the first timeline has no
// bare attribute and the second has bare="true".
fill(
  "timelines",
  [null, true].map(
    (bare) => html`
      <quelby-answer-timeline
        answers=${JSON.stringify(answers)}
        users=${JSON.stringify(people)}
        choices-lookup=${JSON.stringify({ a: "Pump 7", b: "Valve" })}
        language=${JSON.stringify("en-GB")}
        locale=${JSON.stringify("en-GB")}
        bare=${bare ?? nothing}
      ></quelby-answer-timeline>
    `,
  ),
);

/**
 * Two paragraphs, where a mention carries only a user's id and an empty text. The second mentions
 * the deleted person, and begins with an empty text so that the mention stands between two texts.
 */
const comment = [
  {
    children: [
      { text: "Have a look, " },
      { type: "mention", userId: 2, children: [{ text: "" }] },
      { text: " and tell" },
    ],
  },
  { children: [{ text: "" }, { type: "mention", userId: 4, children: [{ text: "" }] }, { text: "." }] },
];
/**
 * An empty comment still holds one paragraph with one empty text.
 */
const empty = [{ children: [{ text: "" }] }];
const commentStates = [
  { content: empty },
  { content: comment },
  { content: comment, disabled: true },
  { content: comment, plaintext: true },
  { content: comment, plaintext: true, disabled: true },
  { content: comment, readonly: true },
  { content: comment, readonly: true, plaintext: true },
];
/**
 * The current target is the element that listens, even if the event began deeper inside it.
 * Writing the detail back keeps its content attribute in step with what is typed.
 */
const follow = (event: CustomEvent) =>
  (event.currentTarget as Element).setAttribute("content", JSON.stringify(event.detail));
// States left out of an entry count as false and are still written as attributes.
fill("comments", [
  ...commentStates.map(
    ({ content, disabled = false, readonly = false, plaintext = false }) => html`
      <quelby-comment-add
        content=${JSON.stringify(content)}
        users=${JSON.stringify(people)}
        placeholder=${JSON.stringify("Write a comment")}
        language=${JSON.stringify("en-GB")}
        disabled=${disabled}
        readonly=${readonly}
        plaintext=${plaintext}
        @onChange=${follow}
      ></quelby-comment-add>
    `,
  ),
  html`
    <quelby-adorned-textbox
      content=${JSON.stringify(empty)}
      users=${JSON.stringify(people)}
      placeholder=${JSON.stringify("Write a comment")}
      language=${JSON.stringify("en-GB")}
      profile=${JSON.stringify(people[0])}
      action="true"
      @onChange=${follow}
    ></quelby-adorned-textbox>
  `,
]);

// Each press makes a new modal. It exists before its content is rendered, so that the button
// inside can remove it.
document.getElementById("open-modal")!.addEventListener("click", () => {
  const modal = document.createElement("quelby-modal");
  render(
    html`
      <quelby-full-page-message image="unhappy-clipboard.svg" heading="Delete report?">
        Are you sure you want to delete this report? This action cannot be undone.
        <quelby-spacer vertical-spacing="30"></quelby-spacer>
        <quelby-popup-button color="red" @click=${() => modal.remove()}>Yes, delete</quelby-popup-button>
      </quelby-full-page-message>
    `,
    modal,
  );
  document.body.append(modal);
});

document.getElementById("open-sheet")!.addEventListener("click", () => {
  const sheet = document.createElement("quelby-modal-bottom-sheet");
  sheet.innerHTML = "<h2 style='padding: 24px'>Add people</h2>";
  sheet.addEventListener("onClose", () => sheet.setAttribute("open", "false"));
  document.body.append(sheet);
  // The sheet joins the document closed and opens with the next frame, so that opening is a change
  // of its own.
  requestAnimationFrame(() => sheet.setAttribute("open", "true"));
});

// Must come before the attributes below are set, so that the element gets this object. Its embed
// only draws a frame from inline markup, and its other methods do nothing.
powerBi.load = async () => ({
  embed(container) {
    container.innerHTML = `<iframe srcdoc="<body style='background: #e6e8ef'>A report of another service</body>"></iframe>`;
    return { off() {}, on() {}, setAccessToken: async () => {} };
  },
});
// All three are given, but their value does not matter, as the embed above reads none of them.
for (const name of ["report-id", "embed-url", "embed-token"]) {
  document.getElementById("power-bi")!.setAttribute(name, "anything");
}

/**
 * Encoding is needed because a bare # would start the fragment of the address and cut the picture
 * off there: "#9fc5e8" becomes "%239fc5e8".
 */
function picture(content: string): string {
  const markup = `<svg xmlns="http://www.w3.org/2000/svg" width="320" height="200">${content}</svg>`;
  return `data:image/svg+xml,${encodeURIComponent(markup)}`;
}
