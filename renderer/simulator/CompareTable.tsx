import type { ReactNode } from 'react';
import { tradeCount } from '../../shared/values/format';
import { classNames } from '../kit/styles/classNames';
import styles from './CompareTable.module.css';
import { SIMULATED } from './results/ResultFigures';

export type CompareRow = {
  label: string;
  hint?: string;
  record: ReactNode;
  projection: ReactNode;
  recordTone?: string;
  projectionTone?: string;
};

type CompareTableProps = {
  rows: readonly CompareRow[];
  /** What the two columns come from. */
  recordNote: string;
  projectionNote: string;
  /** Trades that the record has and the projection lacks, since the sizing can't take them. */
  withoutRisk: number;
};

/** The trader's own record beside what the simulated trades lead to. */
export function CompareTable({ rows, recordNote, projectionNote, withoutRisk }: CompareTableProps) {
  return (
    <table className={classNames('figures-table', styles.table)}>
      <thead>
        <tr>
          <td />
          <th scope="col">
            As traded<small>{recordNote}</small>
          </th>
          <th scope="col">
            {SIMULATED}
            <small>
              {projectionNote}
              {withoutRisk > 0 && `, leaving out ${tradeCount(withoutRisk)} without a risk`}
            </small>
          </th>
        </tr>
      </thead>
      <tbody>
        {rows.map((row) => (
          <tr key={row.label}>
            <th scope="row" title={row.hint}>
              {row.label}
            </th>
            <td className={row.recordTone}>{row.record}</td>
            <td className={row.projectionTone}>{row.projection}</td>
          </tr>
        ))}
      </tbody>
    </table>
  );
}

/** In place of the table: what keeps it, or that there is nothing to compare. */
export function noProjectionText(isCurrent: boolean, failed: boolean, nothing: string): string {
  if (failed) return 'The simulation could not be run.';
  return isCurrent ? nothing : 'Simulating…';
}
