import type { ModuleMessageKey } from "./en-gb.ts";

/** For translators: where each text stands and what it is for. Never shown. */
export const moduleNotes: Record<ModuleMessageKey, string> = {
  "Actn.ActionPage.timeline": "Tab of the action page that lists what happened with the action.",
  "Actn.ActionPage.attachments": "Tab of the action page that lists its files.",

  "Base.PageNotFound.title": "Title of the page shown for an address that leads nowhere.",
  "Base.PageNotFound.message": "Text of the page shown for an address that leads nowhere.",
  "Base.PageNotFound.buttonLabel": "Button that leads from the page for unknown addresses to the home page.",

  "Cale.common.scheduledFor": "Line under a planned visit.",
  "Cale.common.completed": "Line under a visit that is done.",

  "Flow.ActionExecutionPage.title": "Title of the page on which an action is carried out.",

  "Form.FormQuestionWrapper.answerWillBeSaved":
    "Explains the smart-data icon beside a question of a form whose answer is kept.",
  "Form.FormQuestionWrapper.optionsComeFrom":
    "Explains the smart-data icon beside a question of a form whose choices come from kept answers.",

  "Loca.AboutTab.address": "Heading of the address on a unit's page.",
  "Loca.ContentPage.timeline": "Tab of a unit's page that lists its posts.",
  "Loca.ContentPage.about": "Tab of a unit's page that shows what is known about it.",
  "Loca.ContentPage.files": "Tab of a unit's page that lists its files, photos and videos.",
  "Loca.ContentPage.tasks": "Tab of a unit's page that lists the work that can be started there.",
  "Loca.ContentPage.stats": "Tab of a unit's page with its figures.",
  "Loca.ContentPage.discussion": "Tab of a unit's page with what people wrote about it.",
  "Loca.ContentPage.workflows": "Tab of a unit's page that lists its workflows.",
  "Loca.ContentPageHeader.startWorkflow": "Button at the top of a unit's page that starts a workflow there.",

  "Plat.DeviceCamera.takePhoto": "Choice in the list that asks where a photo comes from: the camera.",
  "Plat.DeviceCamera.selectFromGallery":
    "Choice in the list that asks where a photo comes from: the photos on the device.",

  "Post.common.clap": "Button that applauds a post.",
  "Post.common.steps": "Link button of a report post that opens the report.",
  "Post.Comment.reply": "Button under a comment that starts an answer to it.",
  "Post.Comment.deleted": "Shown in place of the text of a deleted comment.",
  "Post.CommentAdd.placeholder": "Hint inside the empty comment field.",
  "Post.DetailPage.editButton": "Button on a post's page that opens the post for changes.",
  "Post.DetailPage.deleteButton": "Button on a post's page that deletes the post.",
  "Post.DetailPage.noComments": "Shown on a post's page while nobody has commented.",
  "Post.FilesTab.filesSectionTitle": "Heading of the files on a unit's or procedure's page.",
  "Post.FilesTab.videosSectionTitle": "Heading of the videos on a unit's or procedure's page.",
  "Post.FilesTab.photosSectionTitle": "Heading of the photos on a unit's or procedure's page.",
  "Post.FilesTab.noFiles": "Shown in place of the files while there are none.",
  "Post.FilesTab.noVideos": "Shown in place of the videos while there are none.",
  "Post.FilesTab.noPhotos": "Shown in place of the photos while there are none.",
  "Post.FilesTab.seeAllFiles": "Button under the newest files that opens the page with all of them.",
  "Post.FilesTab.seeAllVideos": "Button under the newest videos that opens the page with all of them.",
  "Post.FilesTab.seeAllPhotos": "Button under the newest photos that opens the page with all of them.",
  "Post.FilesPage.title": "Title of the page with all files of a unit or procedure.",
  "Post.VideosPage.title": "Title of the page with all videos of a unit or procedure.",
  "Post.PhotoPage.title": "Title of the page with all photos of a unit or procedure.",
  "Post.TextPostForm.to": "First line of the form for writing a post: what the post is about.",
  "Post.TextPostForm.placeholder": "Hint inside the empty text field of a post.",
  "Post.TextPostForm.submitEdit": "Button that saves a changed post.",
  "Post.TextPostForm.submitNew": "Button that publishes a new post. A verb.",
  "Post.TextPostFormEdit.title": "Title of the page for changing a post.",
  "Post.TextPostFormNew.title": "Title of the page for writing a post.",
  "Post.TimelineTab.newLabel": "Button above a timeline that opens the form for a new post.",
  "Post.TimelineTab.empty": "Shown in place of a timeline without posts.",
  "Post.TimelinePDF.create": "Describes a file post in a timeline that nobody has changed or commented on.",
  "Post.TimelinePDF.comment": "Describes a file post in a timeline whose latest event is a comment.",
  "Post.TimelinePDF.edit": "Describes a file post in a timeline whose latest event is a change.",
  "Post.TimelinePhoto.create":
    "Describes a photo post in a timeline that nobody has changed or commented on.",
  "Post.TimelinePhoto.commentOwn":
    "Describes a photo post in a timeline: its author was the last to comment.",
  "Post.TimelinePhoto.commentOther":
    "Describes a photo post in a timeline: somebody else was the last to comment.",
  "Post.TimelinePhoto.editOwn": "Describes a photo post in a timeline: its author was the last to change it.",
  "Post.TimelinePhoto.editOther":
    "Describes a photo post in a timeline: somebody else was the last to change it.",
  "Post.TimelineReport.create":
    "Describes a report post in a timeline that nobody has changed or commented on.",
  "Post.TimelineReport.commentOwn":
    "Describes a report post in a timeline: its author was the last to comment.",
  "Post.TimelineReport.commentOther":
    "Describes a report post in a timeline: somebody else was the last to comment.",
  "Post.TimelineReport.editOwn":
    "Describes a report post in a timeline: its author was the last to change it.",
  "Post.TimelineReport.editOther":
    "Describes a report post in a timeline: somebody else was the last to change it.",
  "Post.TimelineText.create": "Describes a text post in a timeline that nobody has changed or commented on.",
  "Post.TimelineText.commentOwn": "Describes a text post in a timeline: its author was the last to comment.",
  "Post.TimelineText.commentOther":
    "Describes a text post in a timeline: somebody else was the last to comment.",
  "Post.TimelineText.editOwn": "Describes a text post in a timeline: its author was the last to change it.",
  "Post.TimelineText.editOther":
    "Describes a text post in a timeline: somebody else was the last to change it.",

  "Proc.ContentPage.title": "Title of a procedure's page.",

  "Rpts.NoSpaceWarning.noStorageSpace":
    "Title of the warning that no report can be started because the device is full.",
  "Rpts.NoSpaceWarning.thereIsInsufficient":
    "Text of the warning that no report can be started because the device is full.",
  "Rpts.OpenReportWarning.reportInProgress": "Title of the warning before a new report replaces an open one.",
  "Rpts.OpenReportWarning.youAlreadyHave":
    "Text of the warning before a new report replaces an open one of another location.",
  "Rpts.OpenReportWarning.wantToContinue":
    "Question at the end of the warning before a new report replaces an open one.",
  "Rpts.OpenReportWarning.yesLooseCurrent":
    "Button of the same warning: start the new report and lose the open one.",
  "Rpts.OpenReportWarning.noThanksTakeMeBack": "Button of the same warning: keep the open report.",
  "Rpts.View.title": "Title of the page that shows a sent report.",
  "Rpts.View.noInternet": "Heading shown when a sent report cannot be loaded without a connection.",
  "Rpts.View.pleaseCheckConnection": "Text under the heading that there is no connection.",
  "Rpts.View.tryAgain": "Button that loads the report again.",
  "Rpts.View.cantViewReport": "Shown for a sent report that the app cannot display.",

  "Sett.CreateDebugFile": "Button in the settings that collects data for the support team in a file.",
  "Sett.DownloadedDebugFile": "Short message after the file for the support team was saved.",
  "Sett.SyncData": "Button in the settings that exchanges all data with the server now.",
  "Sett.SupportSectionTitle": "Heading in the settings above everything that helps with problems.",

  "Srch.Page.Title": "Title of the search page.",
  "Srch.ProcedureResult.PostsCount": "Line under a procedure that the search found.",

  "Todo.CurrentItem.resume": "Button of a report in progress that opens it again.",
  "Todo.CurrentItem.inProgress": "Label of a report that was started and not finished.",
  "Todo.DoneItem.status": "Label before the status of a finished report.",
  "Todo.DoneItem.syncing": "Status of a finished report that is still being sent.",
  "Todo.DoneItem.complete": "Status of a finished report that was sent.",
  "Todo.DoneItem.comment": "Follows the number 1: how many comments a finished report has.",
  "Todo.DoneItem.comments": "Follows a number other than 1: how many comments a finished report has.",
  "Todo.Placeholder.nothingToDo": "Heading of the to-do page while it is empty.",
  "Todo.Placeholder.clickTheButton":
    "Text of the to-do page while it is empty. The button shows a plus sign.",
  "Todo.ReportSummary.cancel": "Button that closes the summary shown before work starts.",
  "Todo.ReportSummary.resume": "Button of the summary of a report in progress that opens it again.",
  "Todo.ReportSummaryAssignees.label": "Label before the names of the people who are to do the work.",
  "Todo.ReportSummaryProcedure.label": "Label before the name of the procedure that the work belongs to.",
  "Todo.ReportSummaryDetails.remainingOccurrences":
    "Line of the summary of scheduled work that is to be done several times.",
  "Todo.ScheduledReportSummary.confirm": "Button that confirms the start of scheduled work.",
  "Todo.ScheduledReportSummary.startTask": "Button of the summary of a scheduled task.",
  "Todo.ScheduledReportSummary.startTraining": "Button of the summary of a scheduled training.",
  "Todo.ScheduledReportSummary.startGuide": "Button of the summary of a scheduled guide.",
  "Todo.ScheduledSummaryDescription.assigner": "Stands before the description of a follow-up action.",
  "Todo.ScheduledSummaryReportLink.label": "Link from a follow-up action to the report that it comes from.",
  "Todo.SelectTeamForm.placeholder": "Hint inside the field for choosing a team.",
  "Todo.SelectTeamForm.confirm": "Button that confirms the chosen team.",
  "Todo.SelectTeamForm.cancel": "Button that closes the choice of a team.",
  "Todo.TeamSelectDialog.title": "Title of the dialog that asks for which team the work is done.",
  "Todo.Time.completed": "Line of a finished item of the to-do page.",
  "Todo.Time.due": "Line of an open item of the to-do page.",
  "Todo.ToDoPage.todo": "Tab of the to-do page with the open work.",
  "Todo.ToDoPage.done": "Tab of the to-do page with the finished work.",
  "Todo.ToDoPage.upcoming": "Heading of the work that is due later.",
  "Todo.ToDoPage.noLocation": "Shown on the to-do page in place of the location while none is chosen.",
  "Todo.ToDoPage.youAreCurrently": "Stands before the name of the location that the person works at.",

  "UI.common.okGotIt": "Button that closes a message.",
  "UI.common.somethingWentWrong": "Short message after a failure without a known reason.",
  "UI.common.success": "Short message after something was done.",
  "UI.common.workingOnIt": "Shown while something takes a moment.",

  "Util.shortTimeAgo.seconds": "How long ago something was, as short as possible.",
  "Util.shortTimeAgo.minutes": "How long ago something was, as short as possible.",
  "Util.shortTimeAgo.hours": "How long ago something was, as short as possible.",
  "Util.shortTimeAgo.days": "How long ago something was, as short as possible.",
  "Util.shortTimeAgo.weeks": "How long ago something was, as short as possible.",

  "WF.ChooseWorkflow.title": "Title of the dialog in which a workflow is chosen and started.",
  "WF.ChooseWorkflow.youAreCurrently": "Stands before the name of the unit for which a workflow is started.",
  "WF.ChooseWorkflow.scheduled": "Heading of the scheduled workflows.",
  "WF.ChooseWorkflow.workflows": "Heading of the workflows that can be started at any time.",
  "WF.ChooseWorkflow.select": "Button that starts the chosen workflow.",
  "WF.ChooseWorkflow.recentlyUsed": "Heading of the workflows that the person started last.",
  "WF.ChooseWorkflow.noWorkflows": "Shown when there is no workflow to start.",
  "WF.ChooseWorkflow.noResults": "Shown when no workflow has the name that is searched for.",
};

/** For translators: what is put in place of "{%:Name}". */
export const placeholderNotes: Record<string, string> = {
  Author: "The person who made the post, emphasised.",
  Commenter: "The person who commented last, emphasised.",
  Editor: "The person who changed the post last, emphasised.",
  Time: 'A point in time as seen from now, such as "2 hours ago" or "in 3 days".',
  SmartDataKey: "The name under which the answer is kept, emphasised and in single quotes.",
  PostsCount: "The number of posts about the procedure.",
  Number: "The number of steps completed in the report.",
  Addressee: "What the post is about.",
  LocationName: "The location of the report that is already open.",
  type: "The kind of workflow, such as task, training or guide.",
  Seconds: "A whole number of seconds.",
  Minutes: "A whole number of minutes.",
  Hours: "A whole number of hours.",
  Days: "A whole number of days.",
  Weeks: "A whole number of weeks.",
  Remaining: "How many times the work is still to be done.",
  name: "The person who assigned the action.",
};
