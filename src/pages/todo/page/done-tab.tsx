import type { CommonDeps } from "../../../app-core/common-deps.ts";
import { UI_LongList } from "../../../app-core/ui/long-list.tsx";
import {
  type DoneReportView,
  Todo_doneReportTitle,
  Todo_isActionDoneReport,
} from "../../../domain/todo/done-list.ts";
import { Rout_toReportAction } from "../../../router/routes/action.ts";
import { Rout_toPost } from "../../../router/routes/post.ts";
import { Rout_replaceTodo } from "../../../router/routes/todo.ts";
import { Todo_Placeholder } from "../placeholder.tsx";
import { Todo_DoneItem } from "../rows/done-item.tsx";
import { Row } from "./row.tsx";

type Props = { deps: CommonDeps; done: DoneReportView[] };

export function DoneTab({ deps, done }: Props) {
  if (done.length === 0) return <Todo_Placeholder />;
  return (
    <div className="Todo_ToDoPage_lists">
      <UI_LongList
        rows={done.map((view) => () => (
          <Row key={view.clientId} deps={deps} item={view}>
            <DoneRow deps={deps} view={view} />
          </Row>
        ))}
      />
    </div>
  );
}

function DoneRow({ deps, view }: { deps: CommonDeps; view: DoneReportView }) {
  return (
    <Todo_DoneItem
      deps={deps}
      onClick={wayTo(view)}
      date={view.startDate}
      workflowName={Todo_doneReportTitle(view)}
      icon={Todo_isActionDoneReport(view) ? "action" : view.workflow?.type}
      originReportId={view.origin}
      procedureName={view.procedure?.name}
      unitSubjectName={view.unitSubject?.name}
      commentCount={view.commentCount}
      actionsCreated={view.actionsCreated}
      actionsCompleted={view.actionsCompleted}
      teamDoneForName={view.teamDoneForName}
    />
  );
}

/** Gives what a tap on the row opens; nothing for a report that has no page on this device. */
function wayTo({ origin, scheduledInstance, postId }: DoneReportView): (() => void) | undefined {
  // The action page goes before the post: a view with origin 12, a scheduled instance and a postId
  // opens the action.
  if (origin != null && scheduledInstance) return () => Rout_toReportAction(origin, scheduledInstance);
  // Without a postId the result is undefined, not an empty function, so the item gets no onClick.
  return postId ? () => Rout_toPost(postId, Rout_replaceTodo) : undefined;
}
