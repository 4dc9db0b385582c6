import type { AreaTexts } from "./en-gb.ts";

/** For translators, where a text alone does not say what it is for. Never shown. */
export const areaNotes: AreaTexts = {
  "activity.activityNotRecognised":
    "Shown in place of a step of an activity whose kind this version of the app does not know.",
  "activity.form.hintTextDate": "Hint inside an empty date field. Keep it short.",
  "activity.form.hintTextTime": "Hint inside an empty time field. Keep it short.",
  "Auth.pleaseCheckInternet": "Sign-in screen, when the server cannot be reached.",
  "Auth.pleaseContinue": "Sign-in screen, above the button that opens the sign-in page.",
  "Auth.pleaseContinueButton": "Button that opens the sign-in page.",
  "Auth.loggedOut": "Sign-in screen, after the session ended by itself.",
  "Auth.somethingFailed": "Sign-in screen, when signing in failed for an unknown reason.",
  "Auth.somethingFailedButton": "Button that starts signing in again after a failure.",
  "Auth.tryAgain": "Button that checks the connection again.",
  "locations.startWorkflow.createNew":
    "In the dialog for starting a workflow, under the scheduled events: start one that was not planned.",
  "locations.startWorkflow.selectScheduled":
    "Title of the dialog that lists today's scheduled events of a location.",
  "locations.submittedReport":
    "Row of a location's timeline. The placeholder is the name of the person who sent the report.",
  "planner.activities": "Heading of the planned visits of a day.",
  "report.processFlow.dontRecogniseQuestion":
    "Shown in place of a question whose kind this version of the app does not know.",
  "report.processFlow.pleaseRead":
    "Shown when someone wants to go on without having opened the files of the question.",
  "report.processFlow.step":
    "Subtitle while answering a process flow. The placeholder is the number of the step.",
  "report.processFlow.next": "Button that leads to the next question.",
  "Sett.name": "Label of the field for the person's full name.",
  "Sett.nickname": "Label of the field for the name by which the app greets the person.",
  "Sett.navigateToPasswordChange": "Question beside the button that opens the page for a new password.",
  "Sett.navigateToPasswordChangeButton": "Button that opens the page for a new password. Keep it short.",
  "Sett.security": "Title of the settings page about the password.",
  "Sett.yourPasswordHasBeenUpdated": "Short message after a new password was saved.",
};
