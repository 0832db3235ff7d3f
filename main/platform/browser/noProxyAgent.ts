/** Stands in an installed program where the driver's own would: the program uses the browser that the PC has. */
export class ProxyAgent {}
