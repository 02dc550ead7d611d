/**
 * A header for whatever changes something. When a line breaks, a browser may send a request again by itself, though the
 * service has carried it out. By this id, the workbench's server lets only the first one through.
 */
export const writeId = () => ({ 'Write-Id': `${Math.random()}` });
