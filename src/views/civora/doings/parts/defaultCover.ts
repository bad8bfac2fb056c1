/** The cover of an activity record as a data URL. */
export async function defaultCover(): Promise<string> {
  const picture = await (await fetch('/static/shequ/activity.png')).blob()
  return new Promise((resolve, reject) => {
    const reader = new FileReader()
    reader.onload = () => resolve(reader.result as string)
    reader.onerror = () => reject(reader.error)
    reader.readAsDataURL(picture)
  })
}
