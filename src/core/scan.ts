/** Reads a code and opens what it names. */
export async function scan() {}
