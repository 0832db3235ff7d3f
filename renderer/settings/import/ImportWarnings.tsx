import { plural } from '../../../shared/values/format';
import { classNames } from '../../kit/styles/classNames';
import styles from './ImportWarnings.module.css';

/** What an import left out or doubted, line by line; nothing when all went well. */
export function ImportWarnings({ warnings }: { warnings: readonly string[] }) {
  if (warnings.length === 0) return null;
  return (
    <div className={classNames('warning', styles.warnings)}>
      <b>{plural(warnings.length, 'warning')}</b>
      <ul>
        {warnings.map((warning) => (
          <li key={warning}>{warning}</li>
        ))}
      </ul>
    </div>
  );
}
