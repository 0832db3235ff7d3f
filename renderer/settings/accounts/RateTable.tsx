/*
 * Lists the products in a table that a search narrows, with a rate field for the full size and,
 * where there is one, for the micro. Rates are read from `rates` and go out one symbol at a time
 * through `onCommit`; the table keeps only the search and the problem with an added symbol. Adding
 * passes the symbol to the caller, who has to bring it back in `products` before it gets a row.
 */
import { useState } from 'react';
import { type CommissionProduct, productSymbols } from '../../../shared/accounts/commissionProducts';
import { rateWithoutOwn } from '../../../shared/accounts/commissionRates';
import type { RateMap } from '../../../shared/accounts/commissions';
import { symbolProblem } from '../../../shared/accounts/rateTexts';
import { ownEntry } from '../../../shared/values/ownEntry';
import { SearchField } from '../../kit/fields/SearchField';
import { AddLine } from '../rows/AddLine';
import { RateInput } from './RateInput';
import styles from './RateTable.module.css';

type RateTableProps = {
  products: readonly CommissionProduct[];
  /**
   * Holds only the rates that were set; a symbol without an entry has an empty field.
   */
  rates: RateMap;
  /** What stands in the field of a symbol that has no rate in the map. */
  placeholder: (symbol: string) => string;
  /**
   * A null rate means that the field was emptied.
   */
  onCommit: (symbol: string, rate: number | null) => void;
  /** Lists another symbol; without it none can be added. */
  onAdd?: (symbol: string) => void;
};

const MAX_SYMBOL_LENGTH = 12;

/** Edits the rates of every market, in full size and micro. */
export function RateTable({ products, rates, placeholder, onCommit, onAdd }: RateTableProps) {
  const [search, setSearch] = useState('');
  const [problem, setProblem] = useState<string | null>(null);

  const wanted = search.trim().toLowerCase();
  // Matches the name or one of the symbols, whatever the case: ` ZM ` looks for `zm`. An empty
  // search is part of every text, so it shows all products.
  const shown = products.filter((product) =>
    [product.name, ...productSymbols(product)].some((text) => text.toLowerCase().includes(wanted)),
  );
  // The placeholder is the rate that `rateWithoutOwn` finds, with two decimals (4.5 reads `4.50`),
  // and only without one the caller's text. A found rate of 0 still counts and reads `0.00`.
  const field = (symbol: string) => (
    <RateInput
      key={symbol}
      label={`Round-turn rate for ${symbol}`}
      value={ownEntry(rates, symbol) ?? null}
      placeholder={rateWithoutOwn(rates, symbol)?.toFixed(2) ?? placeholder(symbol)}
      onCommit={(rate) => onCommit(symbol, rate)}
    />
  );
  const add = (text: string) => {
    const symbol = text.trim().toUpperCase();
    // Checked against the symbols of all products, not just the ones the search leaves in view,
    // and after upper-casing, so that `zm` is compared as `ZM`.
    const found = symbolProblem(symbol, products.flatMap(productSymbols));
    // Set also when it is null, which takes away the message of an earlier try.
    setProblem(found);
    if (found !== null) return false;
    onAdd?.(symbol);
    // Narrows the table to the new symbol, so that its row is in view however long the list is.
    setSearch(symbol);
    return true;
  };

  return (
    <div className={styles.rates}>
      <SearchField label="Search symbols" placeholder="Search symbols…" value={search} onChange={setSearch} />
      <div className={styles.scroll}>
        <table className="figures-table">
          <thead>
            <tr>
              <th>Symbol</th>
              <th>Full ($ RT)</th>
              <th>Micro ($ RT)</th>
            </tr>
          </thead>
          <tbody>
            {shown.map((product) => (
              <tr key={product.full}>
                <th>
                  <small>{product.name}</small>
                  <b>{productSymbols(product).join(' / ')}</b>
                </th>
                <td>{field(product.full)}</td>
                <td>{product.micro === undefined ? <span className="none">—</span> : field(product.micro)}</td>
              </tr>
            ))}
            {shown.length === 0 && (
              <tr>
                <th colSpan={3}>
                  No symbol matches “{search.trim()}”.{onAdd && ' Add it below.'}
                </th>
              </tr>
            )}
          </tbody>
        </table>
      </div>
      {onAdd && (
        <AddLine label="Add a symbol" placeholder="Add a symbol, e.g. ZM" maxLength={MAX_SYMBOL_LENGTH} onAdd={add} />
      )}
      {problem && (
        <p role="alert" className="error small">
          {problem}
        </p>
      )}
    </div>
  );
}
