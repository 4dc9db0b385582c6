/*
 * Gathers the custom element classes and registers them together when the window has loaded.
 * Importing this module is enough to attach the load handler; Shared_registerElements is also
 * exported for a direct call, and a repeated call returns early. Handlers of one event run in the
 * order they were attached, so this module must run before those that rely on the tags at load.
 */
import { PowerBiReport } from "./powerbi-report.ts";
import { AdornedTextbox } from "./quelby-adorned-textbox.ts";
import { AnnotatedImage } from "./quelby-annotated-image.ts";
import { AnswerTimeline } from "./quelby-answer-timeline.ts";
import { AssignableIcon } from "./quelby-assignable-icon.ts";
import { AssigneeSelect } from "./quelby-assignee-select.ts";
import { Button } from "./quelby-button.ts";
import { CommentAdd } from "./quelby-comment-add.ts";
import { DeletedAssignee } from "./quelby-deleted-assignee.ts";
import { Ellipsis } from "./quelby-ellipsis.ts";
import { FullPageMessage } from "./quelby-full-page-message.ts";
import { Icon } from "./quelby-icon.ts";
import { IconLightning } from "./quelby-icon-lightning.ts";
import { IconProcedureWrench } from "./quelby-icon-procedure-wrench.ts";
import { IconUnitCube } from "./quelby-icon-unit-cube.ts";
import { InProgressPopupButton } from "./quelby-in-progress-popup-button.ts";
import { Interval } from "./quelby-interval.ts";
import { LabelledCircle } from "./quelby-labelled-circle.ts";
import { Modal } from "./quelby-modal.ts";
import { ModalBottomSheet } from "./quelby-modal-bottom-sheet.ts";
import { NoNotifications } from "./quelby-no-notifications.ts";
import { NotificationBell } from "./quelby-notification-bell.ts";
import { NotificationItem } from "./quelby-notification-item.ts";
import { OutsideClickHandler } from "./quelby-outside-click-handler.ts";
import { Popover } from "./quelby-popover.ts";
import { PopupButton } from "./quelby-popup-button.ts";
import { ProfileCircle } from "./quelby-profile-circle.ts";
import { Radio } from "./quelby-radio.ts";
import { RelativeTime } from "./quelby-relative-time.ts";
import { ReportSubject } from "./quelby-report-subject.ts";
import { ReportTile } from "./quelby-report-tile.ts";
import { RotatingChevron } from "./quelby-rotating-chevron.ts";
import { SelectBox } from "./quelby-select-box.ts";
import { Spacer } from "./quelby-spacer.ts";
import { Spinner } from "./quelby-spinner.ts";
import { Stack } from "./quelby-stack.ts";
import { StackItem } from "./quelby-stack-item.ts";
import { SubreportWidget } from "./quelby-subreport-widget.ts";
import { TeamBadge } from "./quelby-team-badge.ts";
import { UserList } from "./quelby-user-list.ts";
import { WorkflowIcon } from "./quelby-workflow-icon.ts";

/**
 * A new element needs both its import and an entry here; without the entry its tag stays an
 * unknown element that draws nothing, and the browser reports no error. Order can matter: UserList
 * sets `assignee` as a property on quelby-assignable-icon, and a property set before a tag is
 * defined becomes the element's own and hides an accessor of that name in the class.
 * AssignableIcon therefore has to stay ahead of UserList.
 */
const elements: { register(): void }[] = [
  Button,
  ModalBottomSheet,
  Radio,
  Icon,
  AnnotatedImage,
  TeamBadge,
  WorkflowIcon,
  AnswerTimeline,
  IconUnitCube,
  IconProcedureWrench,
  SubreportWidget,
  ReportSubject,
  ReportTile,
  DeletedAssignee,
  InProgressPopupButton,
  Spinner,
  FullPageMessage,
  Modal,
  SelectBox,
  Ellipsis,
  Spacer,
  RotatingChevron,
  AssignableIcon,
  Popover,
  PopupButton,
  Interval,
  UserList,
  AssigneeSelect,
  NoNotifications,
  NotificationItem,
  LabelledCircle,
  StackItem,
  Stack,
  RelativeTime,
  NotificationBell,
  ProfileCircle,
  CommentAdd,
  AdornedTextbox,
  IconLightning,
  PowerBiReport,
  OutsideClickHandler,
];

/** Defines every tag, once a page. */
export function Shared_registerElements(): void {
  // The browser throws when a tag is defined twice, so this one tag stands for the whole list:
  // once it is defined, no element is registered again.
  if (customElements.get("quelby-button")) return;
  for (const element of elements) element.register();
}

// The app's own load handler is attached later, so the tags are there when it draws the first screen.
window.addEventListener("load", Shared_registerElements);
