/*
 * Looks up entries of a knowledge base in two views, a list with a contents sheet and a tree that
 * unfolds, and checks what stays closed to residents. Both views get the same typeModel in their
 * address. Much of the work is moving back and forth, since search hits, marked headings and
 * unfolded branches must outlast a visit to an entry. The end leaves the screens and asks the
 * server itself, as different accounts and with none chosen.
 */
import type { Page } from '@playwright/test'
import { press, search } from './support/form'
import { callAs } from './support/session'
import { expect, test } from './support/test'
import { told } from './support/view.ts'

/**
 * Encoded because the value is put straight into addresses and request paths.
 */
const model = `typeModel=${encodeURIComponent('便民知识')}`
/**
 * Only the visible match is wanted, as the same text may also stand in a hidden part of the
 * document.
 */
const shown = (page: Page, text: string) => page.getByText(text, { exact: true }).filter({ visible: true })

test('an entry is found by a word, by its category and through the contents', async ({ page, open }) => {
  await open(`views/core/knowledge/index?${model}`)
  await search(page, '软管')
  await expect(page.locator('.hit-cell')).toHaveCount(1)
  // A hit can carry several marks, and toHaveText with a single string needs exactly one element.
  await expect(page.locator('.hit-cell mark').last()).toHaveText('软管')
  await search(page, '')
  await page.getByRole('tab', { name: '健康生活' }).tap()
  await expect(page.getByText('儿童预防接种')).toBeVisible()
  await expect(page.getByText('冬季用气安全')).toBeHidden()

  const contents = () => page.getByRole('button', { name: '目录' }).tap()
  const choose = (name: string) => page.getByRole('option', { name }).filter({ visible: true }).tap()
  await contents()
  await choose('社会保障')
  await shown(page, '取消').tap()
  await contents()
  await shown(page, '确认').tap()
  await contents()
  await choose('户籍和证件')
  await shown(page, '确认').tap()
  // 户籍和证件 is a heading without a text of its own, so confirming it gives this notice. An entry
  // such as 居住证怎么办 opens on being chosen, without 确认.
  await expect(told(page)).toHaveText('该标题无内容')
  await contents()
  await choose('居住证怎么办')
  const answer = page.getByText('请带身份证、租房合同和一张近期照片')
  await expect(answer).toBeVisible()
  // "确认" opens what is marked, also an entry, or a heading to which one has gone back.
  await page.goBack()
  await contents()
  await shown(page, '确认').tap()
  await expect(answer).toBeVisible()
  await page.goBack()
  await contents()
  await page.getByRole('dialog').getByRole('button', { name: '户籍和证件' }).tap()
  await shown(page, '确认').tap()
  await expect(told(page)).toHaveText('该标题无内容')
})

test('a handbook is read from its contents; what is for staff stays closed to residents', async ({
  page,
  open,
  signInAs,
  address,
}) => {
  await signInAs('resident')
  await open(`views/core/knowledge/index?${model}`)
  await shown(page, '身份证到期换领').tap()
  await press(page, '收藏')
  await expect(told(page)).toHaveText('收藏成功')
  await open('views/core/mycollect/index')
  await press(page, '详情')
  await expect(page.getByText('二十日内可以领取新证')).toBeVisible()

  await open(`views/core/knowledge/knowledgebase/knowledgebase-treeView?${model}`)
  await search(page, '软管')
  await expect(page.locator('.hit-cell')).toContainText('冬季用气安全')
  await search(page, '请在光线充足')
  await page.locator('.hit-cell').tap()
  await expect(page.getByText('请在光线充足处重试')).toBeVisible()
  await expect(page.locator('.hit-cell')).toBeHidden()
  await page.goBack()
  // The hits must still be there on return, without searching again.
  await expect(page.locator('.hit-cell')).toBeVisible()
  await search(page, '')
  await page.getByRole('button', { name: '展开社会保障' }).tap()
  await shown(page, '养老金资格认证').tap()
  await expect(page.getByRole('heading', { name: '养老金资格认证' })).toBeVisible()
  // What was unfolded still is.
  await page.goBack()
  await shown(page, '养老金资格认证').tap()
  // After a reload nothing is left in the page's memory, so the contents have to be built from the
  // address alone.
  await page.reload()
  await page.getByRole('button', { name: '目录' }).tap()
  await shown(page, '多次刷脸不成功').tap()
  await expect(page.getByText('请在光线充足处重试')).toBeVisible()
  await page.getByRole('button', { name: '目录' }).tap()
  await page.getByRole('button', { name: '首页' }).tap()
  // Whoever was sent an entry leafs through the handbook like everybody else.
  await open(`views/core/knowledge/knowledgebase/knowledgebase-treeView?${model}&id=5`)
  await page.getByRole('button', { name: '目录' }).tap()
  await page.getByRole('button', { name: '首页' }).tap()
  await shown(page, '社会保障').tap()
  await expect(page.getByText('由社区代办')).toBeVisible()
  await page.goBack()
  await expect(shown(page, '户籍和证件')).toBeVisible()
  // Each part has its own contents, also where the next one was quicker.
  const next = page.waitForResponse(/Tree.*categoryId=3/)
  // The first category request is held until the tree of category 3 has arrived. The tab tapped
  // first is thus answered last, and its late answer must not replace the contents of the other
  // one.
  await page.route(/knowledgecategory/, (route) => next.then(() => route.continue()), { times: 1 })
  for (const name of ['安全常识', '健康生活']) await page.getByRole('tab', { name }).tap()
  await expect(shown(page, '儿童预防接种')).toBeVisible()
  await page.getByRole('tab', { name: '安全常识' }).tap()
  await expect(shown(page, '电动车充电')).toBeVisible()
  const closed = page.getByText('当前账号无权限查看该专栏，请联系管理员!')
  await page.getByRole('tab', { name: '工作手册' }).tap()
  await expect(closed).toBeVisible()
  await page.getByRole('tab', { name: '安全常识' }).tap()
  // Tells the page that the line is back while a readable tab is open. Whatever it loads again,
  // the closed tab must still show its refusal afterwards.
  await page.evaluate(() => dispatchEvent(new Event('online')))
  await page.getByRole('tab', { name: '工作手册' }).tap()
  await expect(closed).toBeVisible()

  const staffTree = `core/knowledgebase/knowledgeBaseTreeNotPower?${model}&categoryId=4`
  // The worker's tree supplies the id of a staff entry for the checks below, so it must not be
  // empty. The resident gets an empty list for the same path.
  const [first] = (await callAs(page, address, 'worker', 'GET', staffTree)).data as { id: number }[]
  expect((await callAs(page, address, 'resident', 'GET', staffTree)).data).toEqual([])
  // Sent without callAs, so no account is named. The answer has no data, even though the id is a
  // real one.
  const entry = await page.request.get(`${address}/api/core/knowledgebase/getByIdNotPower/${first!.id}`)
  expect(await entry.json()).toMatchObject({ code: 1, data: null })

  const item = { infoId: first!.id, infoSourceMain: '知识库', infoSourceDeputy: '知识库' }
  const comment = { ...item, infoComment: '第二页的电话已经换了' }
  // Both accounts send the very same comment, so only their rights can explain the different
  // answers. The resident is told that the content doesn't exist, not that it is closed.
  const say = (username: string) => callAs(page, address, username, 'POST', 'core/servicecomment', comment)
  expect((await say('worker')).code).toBe(0)
  expect((await say('resident')).msg).toBe('该内容不存在或已下线')
  const comments = `core/servicecomment/page?infoId=${first!.id}`
  // The worker's comment has been stored by now, yet the resident's total is 0.
  expect((await callAs(page, address, 'resident', 'GET', comments)).data).toMatchObject({ total: 0 })
})
