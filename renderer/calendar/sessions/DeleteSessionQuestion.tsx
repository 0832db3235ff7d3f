/*
 * Asks before a day's session is deleted and passes the answer on; the deleting itself is left to
 * onDelete.
 */
import { Question } from '../../kit/dialogs/Question';

type DeleteSessionQuestionProps = { onDelete: () => void; onCancel: () => void };

export function DeleteSessionQuestion({ onDelete, onCancel }: DeleteSessionQuestionProps) {
  return (
    <Question answer="Delete" onAnswer={onDelete} onCancel={onCancel}>
      Delete this day's notes, bias, checklist, and screenshots? Its trades stay. You can restore it from Settings →
      Deleted.
    </Question>
  );
}
