const files = new Map<string, File>()
const folder = '/storage/emulated/0/Download/'

/**
 * Pages name a downloaded file by the place where a phone keeps it: the shared folder, followed by the file's
 * server path or by its name alone. Here both lead to what was fetched in this run.
 */
export function rememberFile(file: File, serverPath: string): string {
  files.set(folder + serverPath.split('/').at(-1), file)
  files.set(folder + serverPath, file)
  return folder + serverPath
}

export const findFile = (path: string) => files.get(path)
