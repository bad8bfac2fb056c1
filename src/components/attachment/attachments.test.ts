/*
 * Mounts the upload controls in a small page and checks what ends up in the bound value while
 * uploads succeed, are refused, hang or outlive their control. `host` owns the value, and its
 * `add` runs the whole path: it sets `chosen`, taps the add tile, answers a sheet if one opens,
 * and lets the mocked `postFile` reply. The tests then read the value, the tiles or what
 * `missingFiles` and `arrivedFiles` tell. The mock, the phone bridge and the open questions are
 * module-wide, so they are set anew before each test.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { defineComponent, h, ref } from 'vue'
import { dismissQuestion, showActionSheet, shown } from '@/platform/feedback'
import { chooseMedia } from '@/platform/media'
import { type OpenPage, pageKey, pages } from '@/platform/pages'
import { create } from '@/platform/parts/openPage'
import { postFile } from '@/utils/postFile'
import { arrivedFiles, missingFiles } from '@/utils/useUploads'
import RecordCard from '../page/recordCard.vue'
import VAttachment from './vAttachment.vue'
import VFiles from './vFiles.vue'

// Vitest lifts this above the imports, so the controls get the same mock that `server` steers.
vi.mock('@/utils/postFile', () => ({ postFile: vi.fn() }))
const server = vi.mocked(postFile)

/** Each file is stored under its own name; a name with "bad" is refused. */
const store = async (file: Blob) => {
  const { name } = file as File
  // A refusal also comes with status 200; only the `code` in the body tells it apart.
  const reply = name.includes('bad')
    ? { code: 1, msg: '文件类型不允许上传' }
    : { code: 0, data: { url: `/admin/sys-file/b/${name}`, fileName: name, originName: name } }
  return { statusCode: 200, data: JSON.stringify(reply) }
}

let chosen: string[] = []
beforeEach(() => {
  setActivePinia(createPinia())
  shown.questions = []
  // The reset also drops replies queued with a `Once` call that an earlier test did not use up.
  server.mockReset().mockImplementation(store)
  window.velmoraPhone = {
    // `chosen` is read when the picker opens, not here, so `add` has to fill it before it taps.
    chooseMedia: async () => chosen.map((name) => new File(['x'], name)),
    rights: { state: () => 'granted', ask: async () => 'granted', openSettings: () => undefined },
  }
})

/** A page that holds the control's value, as a form does. */
function host(control: object, props: Record<string, unknown> = {}, start = '', on?: OpenPage) {
  const value = ref(start)
  // Turning this to false unmounts the control alone. The page and `value` live on, so an update
  // that comes later still has somewhere to go.
  const there = ref(true)
  const update = (next: string) => (value.value = next)
  const page = mount(
    defineComponent(
      () => () => (there.value ? h(control, { ...props, value: value.value, 'onUpdate:value': update }) : undefined),
    ),
    { attachTo: document.body, global: { provide: on && { [pageKey as symbol]: on } } },
  )
  const add = async (...names: string[]) => {
    chosen = names
    await page.find('.file-tile-add').trigger('click')
    await flushPromises()
    // The first flush lets a sheet open if the control asks one; the second lets the picker, the
    // upload and the update of the value run through.
    if (shown.questions[0]?.kind === 'sheet') shown.questions[0].answer(1)
    await flushPromises()
  }
  return { page, value, there, add }
}

/**
 * Keeps the last part of each path: "/admin/sys-file/b/a.pdf" becomes "a.pdf".
 */
const urlsIn = (text: string) => (JSON.parse(text) as { url: string }[]).map(({ url }) => url.split('/').at(-1))

test('files that arrive together are all kept as chosen; a refused one stays out until it is sent again', async () => {
  const { page, value, add } = host(VFiles)
  await add('a.pdf', 'bad.exe', 'b.jpg')
  expect(urlsIn(value.value)).toEqual(['a.pdf', 'b.jpg'])
  expect(page.find('.file-tile.failed').text()).toContain('文件类型不允许上传')

  await add('c.png')
  expect(urlsIn(value.value)).toEqual(['a.pdf', 'b.jpg', 'c.png'])

  // Whatever is sent now is stored as "mended.exe". Its place between a.pdf and b.jpg shows that a
  // file sent again keeps the position it was chosen in, even after c.png was added.
  server.mockImplementation(() => store(new File(['x'], 'mended.exe')))
  await page.find('.file-tile.failed .file-tile-face').trigger('click')
  await flushPromises()
  expect(urlsIn(value.value)).toEqual(['a.pdf', 'mended.exe', 'b.jpg', 'c.png'])
})

test('a file that arrives after its control has gone still belongs to the record', async () => {
  const { value, there, add } = host(VFiles)
  let arrive = () => undefined as void
  server.mockImplementation(async (file) => {
    // `arrive` gets its real function only once the upload has begun, so `add` must be awaited
    // before `arrive()` is called.
    await new Promise<void>((resolve) => (arrive = resolve))
    return store(file)
  })
  await add('late.jpg')
  there.value = false
  await flushPromises()
  arrive()
  await flushPromises()
  expect(urlsIn(value.value)).toEqual(['late.jpg'])
})

/** Nothing arrives until it is given up. */
const stuck: typeof postFile = (_, { signal }) =>
  new Promise((_, fail) => signal!.addEventListener('abort', () => fail(new Error('stopped'))))

test('a field that comes back goes on with its files that have not arrived; until then they hold nothing up', async () => {
  const on = create('')
  const { page, value, there, add } = host(VFiles, {}, '', on)
  // Two calls are queued to go wrong, this one and the rejection below; later ones fall back to
  // `store`. A call under `stuck` can only fail, so late.jpg in the final value proves that it was
  // sent a second time.
  server.mockImplementationOnce(stuck)
  await add('late.jpg')
  expect(missingFiles(on)).toBe('附件还在上传，请稍候')
  server.mockRejectedValueOnce({ errMsg: '手机没有连接网络' })
  await add('cut.jpg')
  there.value = false
  await flushPromises()
  expect(missingFiles(on)).toBe('')
  there.value = true
  await flushPromises()
  await add('next.jpg')
  expect(urlsIn(value.value)).toEqual(['late.jpg', 'cut.jpg', 'next.jpg'])
  expect(page.findAll('.file-tile')).toHaveLength(3)
})

test('nothing is sent while its user is still at a choice, a question, a photo or a text, nor without a file that failed', async () => {
  // The wait in `arrivedFiles` is stepped through by hand, a second at a time, instead of in real
  // time.
  vi.useFakeTimers()
  const on = create('')
  pages.stack = [on]
  const { add } = host(VFiles, {}, '', on)
  const note = document.body.appendChild(document.createElement('textarea'))
  let end = () => undefined as unknown
  // Each entry begins one occupation of the user and leaves in `end` the way to finish it. The
  // loop relies on that pair.
  const begun = {
    choice() {
      on.sheets.push(new Set())
      end = () => on.sheets.pop()
    },
    page() {
      pages.stack = [on, Object.assign(create(''), { take: () => undefined })]
      end = () => (pages.stack = [on])
    },
    question() {
      void showActionSheet(['删除'])
      end = dismissQuestion
    },
    photo() {
      // This picker stays open until `end` resolves it with no photos.
      window.velmoraPhone!.chooseMedia = () => new Promise((resolve) => (end = () => resolve([])))
      void chooseMedia({ kind: 'image' })
    },
    text() {
      note.focus()
      note.value = '因为'
      end = () => note.blur()
    },
  }
  const { chooseMedia: choose } = window.velmoraPhone!
  for (const [name, begin] of Object.entries(begun)) {
    // The photo case puts in a picker that does not answer by itself; without this line the `add`
    // of the text case would get no file.
    window.velmoraPhone!.chooseMedia = choose
    let arrive = () => undefined as void
    server.mockImplementationOnce(async () => {
      await new Promise<void>((resolve) => (arrive = resolve))
      return store(new File(['x'], 'a.jpg'))
    })
    await add('late.jpg')
    // Undefined means that `arrivedFiles` has not answered yet, an empty text that nothing is in
    // the way.
    let told: string | undefined
    void arrivedFiles(on).then((missing) => (told = missing))
    begin()
    // From here the upload is done, so only what the user is busy with can hold the answer back.
    arrive()
    await vi.advanceTimersByTimeAsync(1000)
    // The name stands in the pair so that a failure tells which of the cases broke.
    expect([name, told]).toEqual([name, undefined])
    end()
    await vi.advanceTimersByTimeAsync(1000)
    expect([name, told]).toEqual([name, ''])
  }
  vi.useRealTimers()
  window.velmoraPhone!.chooseMedia = choose
  await add('bad.jpg')
  // An open sheet would make the answer wait, yet a failed file is told at once: nothing closes
  // this sheet before the await.
  on.sheets.push(new Set())
  expect(await arrivedFiles(on)).toBe('有附件上传失败，请重试或删除')
  // The stack is shared by the module and `beforeEach` does not clear it.
  pages.stack = []
})

test('a photo that the line held up waits in a closed sheet; one that the server refused does not', async () => {
  const { page, value, add } = host(VFiles, {}, '', create(''))
  // Hiding the control stands for the closed sheet. The first upload, cut.jpg, takes the
  // rejection; bad.jpg reaches `store` and is refused, so the one tile left is cut.jpg.
  page.element.style.display = 'none'
  server.mockRejectedValueOnce({ errMsg: '手机没有连接网络' })
  await add('cut.jpg', 'bad.jpg')
  expect(page.findAll('.file-tile')).toHaveLength(1)
  await page.find('.file-tile-face').trigger('click')
  await flushPromises()
  expect(urlsIn(value.value)).toEqual(['cut.jpg'])
})

test('the files of a form that was left do not hold up those of the next one', async () => {
  const on = create('')
  const left = host(VFiles, {}, '', on)
  server.mockImplementation(stuck)
  await left.add('1.jpg', '2.jpg', '3.jpg', '4.jpg')
  // Runs the page's unload hooks by hand, before the control goes, since no real navigation takes
  // place here. The four uploads end only by being aborted, so a.jpg arrives only if they no
  // longer take up room.
  for (const leave of on.hooks.unload) leave()
  left.there.value = false

  server.mockImplementation(store)
  const next = host(VFiles)
  await next.add('a.jpg')
  expect(urlsIn(next.value.value)).toEqual(['a.jpg'])
})

test('a stored value shows as it is, and an emptied one lets go of its files', async () => {
  const stored = '[{"url":"/admin/sys-file/b/old.pdf","originName":"通知.pdf"}]'
  const { page, value, add } = host(VFiles, {}, stored)
  expect(page.findAll('.file-tile').map((tile) => tile.text())).toEqual([expect.stringContaining('通知.pdf')])
  // Showing a value must not rewrite it: this one has no `fileName` and would come back changed.
  expect(value.value).toBe(stored)

  await page.find('.file-tile-remove').trigger('click')
  const [question] = shown.questions
  // The check also narrows the type. Had no modal opened, the value would stay as it was and the
  // next expectation would fail.
  if (question?.kind === 'modal') question.answer({ confirm: true, content: '' })
  await flushPromises()
  expect(value.value).toBe('[]')

  value.value = ''
  await add('new.pdf')
  expect(urlsIn(value.value)).toEqual(['new.pdf'])
})

test('a tap on a file in a card shows the file, not the record', async () => {
  const open = vi.fn()
  // A zip cannot be viewed, so the toast proves that the tile took the tap, while `open` proves
  // that the tap did not reach the card.
  const row = { name: '王五', proof: '[{"url":"/b/a.zip"}]' }
  const card = mount(RecordCard<typeof row>, {
    props: { row, card: { title: 'name', lines: [{ value: 'proof', files: true }], open } },
  })
  await card.find('.file-tile-face').trigger('click')
  expect(shown.toast?.text).toBe('该类型不可查看')
  expect(open).not.toHaveBeenCalled()
})

test('photos and videos are kept as paths, never one that the server refused', async () => {
  // The second path shows as an image despite its ending ".bin", and its "image?" stays in the
  // value.
  const { page, value, add } = host(VAttachment, { division: ',', count: 4 }, '/b/a.jpg,image?/b/c.bin')
  expect(page.findAll('.file-tile.image')).toHaveLength(2)
  await add('bad.jpg')
  await add('d.mp4')
  expect(value.value).toBe('/b/a.jpg,image?/b/c.bin,/admin/sys-file/b/d.mp4')
  expect(page.findAll('.file-tile.failed')).toHaveLength(1)
  // Two old files, d.mp4 and the refused bad.jpg make four tiles. A failed file thus counts
  // towards `count`, though it is not in the value.
  expect(page.find('.file-tile-add').exists()).toBe(false)
})

const inList = (url: string) => JSON.stringify([{ fileType: 'image/jpg', url }])

// The form of the old value wins over `asJson`: a plain path stays plain and a list stays a list.
// The flag decides only for an empty value. Of paths joined by "|" the first alone is replaced.
test.each([
  ['/b/old.jpg', false, '/admin/sys-file/b/new.jpg'],
  ['/b/old.jpg', true, '/admin/sys-file/b/new.jpg'],
  [inList('/b/old.jpg'), true, inList('/admin/sys-file/b/new.jpg')],
  ['', true, inList('/admin/sys-file/b/new.jpg')],
  ['/b/old.jpg|/b/other.jpg', true, '/admin/sys-file/b/new.jpg|/b/other.jpg'],
])('once a new portrait is stored it takes the place of %j in its form (as JSON: %s)', async (old, asJson, stored) => {
  const { page, value, add } = host(VAttachment, { headMode: true, type: 'image', asJson }, old)
  // The refused portrait comes first, to show that the old one stays until a new one is really
  // stored.
  await add('bad.jpg')
  expect(value.value).toBe(old)
  await add('new.jpg')
  expect(value.value).toBe(stored)
  expect(page.findAll('.file-tile.image')).toHaveLength(1)
})
