import { LONG_NOTE, LONG_STOP, SHORT_NOTE } from './noteTagsExamples';

/** How a strategy fills in a trade's stop, tags and values through its order notes. */
export const noteTagsGuide = (
  <>
    <p>
      Does a strategy or a study place your orders? Then it can write into each order’s note what you would otherwise
      type by hand. Kestrune reads the note when the trade is imported.
    </p>
    <table>
      <thead>
        <tr>
          <th>To record</th>
          <th>Write</th>
          <th>Example</th>
        </tr>
      </thead>
      <tbody>
        <tr>
          <td>The stop price</td>
          <td>the price first, then a bar</td>
          <td>
            <code>{LONG_STOP} |</code>
          </td>
        </tr>
        <tr>
          <td>A tag</td>
          <td>its list, an equals sign, the item</td>
          <td>
            <code>Strategy=Opening range</code>
          </td>
        </tr>
        <tr>
          <td>A number</td>
          <td>its name, a colon, the number</td>
          <td>
            <code>RSI: 63.4</code>
          </td>
        </tr>
      </tbody>
    </table>
    <p>A complete note:</p>
    <pre>
      <code>{LONG_NOTE}</code>
    </pre>
    <ul>
      <li>Put a semicolon between entries, and a comma between items of the same list.</li>
      <li>
        <code>Strategy</code> and <code>Pre-trade</code> mean your strategies and your pre-trade checklist. Any other
        name is a list of your trade checklist.
      </li>
      <li>A checklist or an item that you don’t have yet is made. Capital letters make no difference.</li>
      <li>
        An item that you gave a scale in <b>Settings → Tags & checklists</b> takes its score as a whole number after its
        name: <code>Patience 4</code>. Without a score, or with one above its top, it is left out.
      </li>
      <li>Names of numbers start with a letter and have at most 40 characters.</li>
      <li>Notes are read once, when a trade is added. What you change on the trade later stays.</li>
    </ul>

    <h3>A long trade</h3>
    <p>
      Your study buys 2 MES at 7395.00 with its stop at {LONG_STOP}. In a Sierra Chart study written in ACSIL, set the
      order’s text before you send the order:
    </p>
    <pre>
      <code>{`s_SCNewOrder order;\norder.OrderQuantity = 2;\norder.TextTag = "${LONG_NOTE}";\nsc.BuyEntry(order);`}</code>
    </pre>
    <p>After the import, the trade shows:</p>
    <ul>
      <li>
        the stop {LONG_STOP}, marked <b>SC</b>, and the risk that follows from it: 19 ticks, $47.50 for 2 contracts;
      </li>
      <li>
        the strategy <b>Opening range</b>, and in the checklist <b>Review</b> the items <b>Held to plan</b> and{' '}
        <b>Patience 4</b>, or <b>Patience</b> with a score of 4 if you gave it a scale before;
      </li>
      <li>
        the values <b>RSI</b> 63.4 and <b>ATR</b> 121.25.
      </li>
    </ul>

    <h3>A short trade</h3>
    <pre>
      <code>{SHORT_NOTE}</code>
    </pre>
    <p>
      For a short, the stop is <i>above</i> the entry. A stop on the wrong side of the entry is left out, and so is one
      that is not a plain price; the tags and numbers still count. A note without a stop needs no bar:{' '}
      <code>Strategy=Failed breakout</code>.
    </p>

    <h3>Several items of one list</h3>
    <pre>
      <code>Review=Held to plan, Patience 4, Took a break</code>
    </pre>

    <h3>Where you see them</h3>
    <ul>
      <li>
        on the <b>Trades</b> page, in columns for your lists and numbers;
      </li>
      <li>
        in a trade’s details, under <b>Values</b> and its tags;
      </li>
      <li>in the filter bar, which filters by tags and by ranges of a number;</li>
      <li>
        on the <b>Dashboard</b>, under <b>Results by value</b>.
      </li>
    </ul>
  </>
);
