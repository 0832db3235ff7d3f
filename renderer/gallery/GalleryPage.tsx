/*
 * Draws the gallery with the trades that TradesGate hands over; set after the spread, they win
 * over a prop of the same name.
 */
import type { PageProps } from '../journal/pageProps';
import { TradesGate } from '../journal/TradesGate';
import { GalleryView } from './GalleryView';

export function GalleryPage(props: PageProps) {
  return (
    <TradesGate data={props.data} emptyTitle="No trades yet">
      {(trades) => <GalleryView {...props} trades={trades} />}
    </TradesGate>
  );
}
