/**
 * How the page and the host reach each other: names that both ends must write alike.
 *
 * A request is a POST to `requestPath(channel)` with the encoded arguments. The answer has status 200 and the encoded
 * value, or status 500 and the error's message as encoded text. Either body is gzipped when it carries PACKED_HEADER.
 * REQUEST_HEADER holds the request's own id, by which it is carried out once even when it comes twice.
 * A long list is answered with PARTS_MARK and the encoded numbers of its parts; a PART_REQUEST for each brings them, so
 * that the page reads one part while the host writes the next.
 * One-way messages are a call of the function MESSAGE_BINDING with an encoded list of [channel, value]. Such calls still
 * arrive while the page closes, which sends its last requests so: as [channel, encoded arguments, id]. Pushed events
 * come as calls of the page's function PUSH_RECEIVER (channel, encoded value).
 */
export const PAGE_ORIGIN = 'https://kestrune.invalid';
export const PACKED_HEADER = 'x-kestrune-packed';
export const REQUEST_HEADER = 'x-kestrune-request';
export const PARTS_MARK = '+';
export const PART_REQUEST = 'bridge:part';
export const MESSAGE_BINDING = 'kestruneMessage';
export const PUSH_RECEIVER = 'kestrunePush';
/** The page's function that answers a File it has handed over, by its number. */
export const FILE_GIVER = 'kestruneFile';

/** Requests that the host answers itself: they need the window, not the journal. */
export const HOST_REQUESTS = { pathForFile: 'host:path-for-file', setZoom: 'host:set-zoom' } as const;

export function requestPath(channel: string): string {
  return `/bridge/${channel}`;
}

/** The channel that a request's path names, or null when it is no bridge request. */
export function requestedChannel(path: string): string | null {
  return path.startsWith('/bridge/') ? path.slice('/bridge/'.length) : null;
}
