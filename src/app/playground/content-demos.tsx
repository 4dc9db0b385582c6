/*
 * Holds demos of widgets that show content, as a table from a key to a function that draws the
 * widget with fixed sample data. The playground takes the key from its address and calls the
 * function on each of its renders, so nothing is drawn at import. The samples lean towards edge
 * cases: very long texts, large counts, a deleted comment and a file that is still busy.
 */
import type { Demos } from "../../app-core/demo.tsx";
import { UI_FileButton } from "../../app-core/media/file-button.tsx";
import { UI_KeyValue } from "../../app-core/ui/key-value.tsx";
import { UI_SideScrollList } from "../../app-core/ui/side-scroll-list.tsx";
import type { ProfileCircleColor } from "../../base/store/session-records.ts";
import { Post_Comment } from "./comment.tsx";
import { UI_SummaryContent, UI_SummaryPage } from "./summary-page.tsx";

/**
 * The names serve as React keys in the file-button demo, so each must differ. Place matters too:
 * the entry at index 1, "Site map.pdf", is the one with the spinner. Sizes run from 8324 to
 * 4_192_993_847, which is more than a signed 32-bit number can hold.
 */
const files: [name: string, size: number][] = [
  ["Safety plan.pdf", 250_000],
  ["Site map.pdf", 3_670_050],
  ["Handbook.doc", 32_473_704],
  ["Checklist.docx", 810_031],
  ["Stock.xls", 923_821],
  ["Hours.xlsx", 1_129_304],
  ["Introduction.ppt", 4_192_993_847],
  ["Summer works.pptx", 76_748_392],
  ["Readings.csv", 4_759_239],
  ["Drawing.xyz", 8324],
];

/**
 * Makes the data for Post_Comment. Months count from 0 in Date, so month 10 with day 4 is 4
 * November 2019, 9:30 in the local time zone. The line break in the text is there to give
 * UI_splitLines something to split.
 */
const comment = (name: string, profileCircleColor: ProfileCircleColor, day: number, isDeleted: boolean) => ({
  createdBy: { name, profileCircleColor },
  createdAt: new Date(2019, 10, day, 9, 30),
  text: "The valve is open again.\nPlease have a look at the pressure tomorrow.",
  isDeleted,
});

/**
 * Each key is also the last part of an address: "file-button" answers at #/playground/file-button.
 * Renaming one changes that address.
 */
export const contentDemos: Demos = {
  comment: () => (
    <>
      <Post_Comment comment={comment("Ann Lee", "red", 4, false)} />
      <Post_Comment comment={comment("Omar Haddad", "purple", 5, false)} />
      <Post_Comment comment={comment("Rosa Brandt", "pink", 6, true)} />
    </>
  ),

  "file-button": () => (
    <div className="UI_Playground_column">
      {files.map(([fileName, fileSize], at) => (
        <UI_FileButton key={fileName} {...{ fileName, fileSize }} showSpinner={at === 1} />
      ))}
    </div>
  ),

  "key-value": () => (
    <>
      <UI_KeyValue keyName="Keeper" value="Ann Lee" />
      <UI_KeyValue
        keyName="What to do when the pump does not start after the second try, and nobody is at the gate"
        value="Close the main valve, put the sign on the door, and call the number that is on the back of the panel"
      />
    </>
  ),

  "notification-bell": () => (
    <div className="UI_Playground_box">
      <quelby-notification-bell />
      <quelby-notification-bell count={24} />
      <quelby-notification-bell count={3748} />
      <quelby-notification-bell count={5} active="true" />
      <quelby-notification-bell className="big" count={0} />
      <quelby-notification-bell className="small" count={4} active="true" />
      <quelby-notification-bell className="red" count={3} active="true" />
    </div>
  ),

  "side-scroll-list": () => (
    <UI_SideScrollList
      elements={[
        <div key="1" className="UI_Playground_card">
          First
        </div>,
        <div key="2" className="UI_Playground_card">
          Second
        </div>,
        <div key="3" className="UI_Playground_card">
          Third
        </div>,
      ]}
    />
  ),

  "summary-page": () => (
    <UI_SummaryPage onBackClick={() => {}}>
      {() => <UI_SummaryContent items={["Hello world", "More info"]} />}
    </UI_SummaryPage>
  ),
};
