const files = new Map<string, File>()
const folder = '/storage/emulated/0/Download/'

/**
 * Pages name a downloaded file by the place where a phone keeps it: the shared folder, followed by the file's name or
 * by its server path. Here both lead to what was fetched in this run.
 */
export function rememberFile(file: File, serverPath: string): string {
  const place = folder + serverPath.split('/').at(-1)
  files.set(place, file)
  files.set(folder + serverPath, file)
  return place
}

export const findFile = (path: string) => files.get(path)
