/*
 * Shows buttons, an action menu, a loading ellipsis and tabs in the states they can take, with one
 * demo for each key of `buttonDemos`. A demo only draws: what must be remembered, such as the open
 * menu or the selected tab, comes in as an argument and is altered through `change`. `pause` and
 * `fail` play the part of real work for the buttons that wait for a promise.
 */
import type { Demos } from "../../app-core/demo.tsx";
import { UI_ActionButton } from "../../app-core/ui/action-button.tsx";
import { UI_DeleteIcon, UI_EditIcon } from "../../app-core/ui/action-icons.tsx";
import { UI_ActionModal } from "../../app-core/ui/action-modal.tsx";
import { UI_AsyncRoundedButton } from "../../app-core/ui/async-rounded-button.tsx";
import { AppCore__ui__OptionsIcon } from "../../app-core/ui/icons.tsx";
import { UI_LoadingEllipsis } from "../../app-core/ui/loading-ellipsis.tsx";
import { type ButtonStatus, UI_RoundedButton } from "../../app-core/ui/rounded-button.tsx";
import { UI_Tabs } from "../../app-core/ui/tabs.tsx";
import { Util_sleep } from "../../base/util/async.ts";

/**
 * Two seconds leave time to see a button while it is busy.
 */
const pause = () => Util_sleep(2000);
/**
 * Waits before it throws, so that the busy state is seen first and the error after it.
 */
const fail = async () => {
  await pause();
  throw new Error("test");
};
/**
 * These are handed straight to `UI_RoundedButton`, which shows the status it is given; the
 * asynchronous buttons get no status, only an action to run.
 */
const statuses: ButtonStatus[] = ["ready", "spin", "error", "success"];

/**
 * The demos take differently named values, `isActionModalOpen` and `selectedTab`, so a `change`
 * from one names nothing that another reads.
 */
export const buttonDemos: Demos = {
  "action-button": () => (
    <>
      <UI_ActionButton icon={<UI_EditIcon />} label="Edit" />
      <UI_ActionButton icon={<UI_EditIcon />} label="Loading" isLoading />
      <UI_ActionButton icon={<UI_DeleteIcon />} label="Delete" />
    </>
  ),

  "action-modal": ({ isActionModalOpen, change }) => (
    <>
      <UI_ActionButton
        icon={<AppCore__ui__OptionsIcon />}
        label="Options"
        onClick={() => change({ isActionModalOpen: true })}
      />
      <UI_ActionModal
        isOpen={isActionModalOpen}
        onClose={() => change({ isActionModalOpen: false })}
        actionButtons={[
          <UI_ActionButton key="edit" icon={<UI_EditIcon />} label="Edit" />,
          <UI_ActionButton key="loading" icon={<UI_EditIcon />} label="Loading" />,
          <UI_ActionButton key="delete" icon={<UI_DeleteIcon />} label="Delete" />,
        ]}
      />
    </>
  ),

  "loading-ellipsis": () => (
    <div className="UI_Playground_box">
      <span>
        Loading
        <UI_LoadingEllipsis />
      </span>
    </div>
  ),

  "rounded-button": () => (
    <>
      <div className="UI_Playground_box">
        {statuses.map((status) => (
          <UI_RoundedButton key={status} style="neutral" status={status} buttonText="I am controlled" />
        ))}
        <UI_RoundedButton style="neutral" status="ready" disabled buttonText="I am controlled" />
      </div>
      {(["primary", "neutral", "warning", "green"] as const).map((style) => (
        <div key={style} className="UI_Playground_box">
          <UI_AsyncRoundedButton style={style} buttonText="Im a good little function" onClick={pause} />
          <UI_AsyncRoundedButton
            style={style}
            buttonText="Im cancelable"
            showSuccess={false}
            onClick={pause}
          />
          <UI_AsyncRoundedButton style={style} buttonText="Im going to fail" onClick={fail} />
          <UI_AsyncRoundedButton style={style} buttonText="Disabled" disabled onClick={pause} />
        </div>
      ))}
    </>
  ),

  tabs: ({ selectedTab, change }) => (
    <>
      <UI_Tabs
        tabs={[
          { key: "todo", label: "Todo.ToDoPage.todo" },
          { key: "done", label: "Todo.ToDoPage.done" },
        ]}
        selectedTab={selectedTab}
        onChange={(key) => change({ selectedTab: key })}
      />
      <div className="UI_Playground_box">
        {selectedTab === "todo" ? "Things for the future" : "Things from the past"}
      </div>
    </>
  ),
};
