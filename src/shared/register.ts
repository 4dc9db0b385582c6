import { AnswerTimeline } from "./quelby-answer-timeline.ts";
import { Button } from "./quelby-button.ts";
import { Icon } from "./quelby-icon.ts";
import { IconLightning } from "./quelby-icon-lightning.ts";
import { IconProcedureWrench } from "./quelby-icon-procedure-wrench.ts";
import { IconUnitCube } from "./quelby-icon-unit-cube.ts";
import { InProgressPopupButton } from "./quelby-in-progress-popup-button.ts";
import { Interval } from "./quelby-interval.ts";
import { LabelledCircle } from "./quelby-labelled-circle.ts";
import { NotificationBell } from "./quelby-notification-bell.ts";
import { OutsideClickHandler } from "./quelby-outside-click-handler.ts";
import { PopupButton } from "./quelby-popup-button.ts";
import { ProfileCircle } from "./quelby-profile-circle.ts";
import { Radio } from "./quelby-radio.ts";
import { Spinner } from "./quelby-spinner.ts";
import { Stack } from "./quelby-stack.ts";
import { StackItem } from "./quelby-stack-item.ts";

const elements: { register(): void }[] = [
  Button,
  Radio,
  Icon,
  AnswerTimeline,
  IconUnitCube,
  IconProcedureWrench,
  InProgressPopupButton,
  Spinner,
  PopupButton,
  Interval,
  LabelledCircle,
  StackItem,
  Stack,
  NotificationBell,
  ProfileCircle,
  IconLightning,
  OutsideClickHandler,
];

/** Defines every tag, once a page. */
export function Shared_registerElements(): void {
  if (customElements.get("quelby-button")) return;
  for (const element of elements) element.register();
}

// The app's own load handler is attached later, so the tags are there when it draws the first screen.
window.addEventListener("load", Shared_registerElements);
