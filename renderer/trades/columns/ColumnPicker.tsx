/*
 * Offers the columns of a list as tick boxes that can also be dragged into another order, with
 * buttons to show all and to reset. It stores nothing: the saved order and hidden list come in as
 * props, and each change goes out as a complete new list. The saved order is first completed with
 * the columns it doesn't name, and the hidden list then decides which boxes are ticked.
 */
import { Columns3, GripVertical } from 'lucide-react';
import { buttonClass } from '../../kit/buttons/Button';
import { LinkButton } from '../../kit/buttons/LinkButton';
import { TickBox } from '../../kit/choices/TickBox';
import { Dropdown } from '../../kit/menus/Dropdown';
import { useReorder } from '../../kit/order/useReorder';
import { classNames } from '../../kit/styles/classNames';
import styles from './ColumnPicker.module.css';
import { isDefaultOrder, resolveColumnOrder } from './columnOrder';
import { isColumnHidden, OPTIONAL_COLUMNS, showAllColumns, toggleHiddenColumn } from './hiddenColumns';

type ColumnPickerProps = {
  /** Every column of the list, in the default order. */
  allIds: readonly string[];
  /**
   * Column names by id; an id without an entry is shown as the id itself.
   */
  labels: ReadonlyMap<string, string>;
  /**
   * The order as saved: it may be empty or name columns that are gone, since it is resolved
   * against allIds before use.
   */
  order: readonly string[];
  /**
   * Besides ids to hide, this may hold entries such as '+postExit', which bring an optional column
   * into view.
   */
  hidden: readonly string[];
  onOrderChange: (order: string[]) => void;
  onHiddenChange: (hidden: string[]) => void;
  /** The columns that stay hidden until asked for. */
  optional?: readonly string[];
};

/** The "Columns" menu of a list: shows, hides and rearranges its columns. */
export function ColumnPicker(props: ColumnPickerProps) {
  return (
    <Dropdown
      label={
        <>
          <Columns3 aria-hidden />
          Columns
        </>
      }
      name="Columns"
      role="dialog"
      align="end"
      chevron={false}
      buttonClassName={buttonClass('quiet')}
    >
      {() => <ColumnChoices {...props} />}
    </Dropdown>
  );
}

function ColumnChoices(props: ColumnPickerProps) {
  const { allIds, labels, hidden, onOrderChange, onHiddenChange, optional = OPTIONAL_COLUMNS } = props;
  const order = resolveColumnOrder(props.order, allIds);
  const shown = order.filter((id) => !isColumnHidden(hidden, id, optional));
  // The shown columns are drawn from the order, so equal lengths mean that none is hidden.
  const showsAll = shown.length === order.length;
  // Looks at both lists, so Reset is also offered after "Show all" has put '+postExit' into the
  // hidden list, even if no column was moved.
  const isDefault = isDefaultOrder(props.order, allIds) && hidden.length === 0;
  // Works on the completed order, hidden columns included, so those can be moved as well.
  const drag = useReorder(order, onOrderChange, 'down');

  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset would bring a box and a legend of its own
    <div role="group" aria-label="Columns to show" className={styles.columns}>
      <ul>
        {order.map((id) => {
          const isShown = shown.includes(id);
          // Locks the box of the only column in view. toggleHiddenColumn refuses that change too,
          // so the table can't end up without columns.
          const isLast = isShown && shown.length === 1;
          const side = drag.sideOf(id);
          return (
            <li
              key={id}
              title="Drag to move the column"
              className={classNames(
                drag.isDragged(id) && styles.dragged,
                side && (side === 'before' ? styles.dropBefore : styles.dropAfter),
              )}
              {...drag.sourceProps(id)}
              {...drag.targetProps(id)}
            >
              <GripVertical aria-hidden />
              <label>
                <TickBox
                  checked={isShown}
                  disabled={isLast}
                  title={isLast ? 'One column always stays' : undefined}
                  onChange={() => onHiddenChange(toggleHiddenColumn(hidden, id, allIds, optional))}
                />
                {labels.get(id) ?? id}
              </label>
            </li>
          );
        })}
      </ul>
      <p className={styles.actions}>
        <LinkButton
          disabled={showsAll}
          title={showsAll ? 'Every column is shown' : undefined}
          onClick={() => onHiddenChange(showAllColumns(optional))}
        >
          Show all
        </LinkButton>
        <LinkButton
          disabled={isDefault}
          title={isDefault ? 'The columns are as they were at first' : undefined}
          onClick={() => {
            // Saves an empty order instead of the default spelled out. With a spelled-out order, a
            // column added later would come last; with an empty one it takes its default place.
            onOrderChange([]);
            onHiddenChange([]);
          }}
        >
          Reset
        </LinkButton>
      </p>
    </div>
  );
}
