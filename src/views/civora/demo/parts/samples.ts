import type { RecordButton } from '@/components/page/press'

/** These pages show how something will look one day: their buttons lead nowhere yet. */
export const idle = <Row extends object>(...texts: string[]) =>
  texts.map((text): RecordButton<Row> => ({ text, run: () => undefined }))
