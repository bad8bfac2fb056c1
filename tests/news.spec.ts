/*
 * Reads articles as a visitor and as a resident, with comments, favourites and shared links. One
 * article holds comments back until an official has passed them, the other shows them at once, and
 * the counts on both are checked from the list of comments and from the article. Calls made past
 * the page play the part of the official and of a second phone.
 */
import { cards, loseReply, press } from './support/form'
import { callAs, fillIn } from './support/session'
import { expect, test } from './support/test'
import { told } from './support/view.ts'

const view = 'views/core/news/newsRelease/newsRelease-view'

test('an article is read by a visitor, who signs in, comments on it, keeps it and finds it again', async ({
  page,
  open,
  address,
}) => {
  await open('views/core/news/newsRelease/index')
  await page.getByRole('tab', { name: '公告通告' }).tap()
  const row = page.locator('.news-cell:visible', { hasText: '停水检修' })
  await row.tap()
  await expect(page.getByText('请先放水片刻')).toBeVisible()
  await page.getByText('停水时间表.txt').tap()
  await expect(page.frameLocator('iframe').getByText('供水车停在社区广场东侧')).toBeVisible()
  await page.goBack()
  // The comments may be read without signing in, whereas keeping the article, further down, asks
  // for it.
  await press(page, '我来说两句...')
  await expect(page.getByText('评论列表(0 条)')).toBeVisible()
  await page.goBack()
  await press(page, '收藏')
  await press(page, '去登录')
  await fillIn(page, 'resident')
  // Signing in leads back to the article. The earlier tap has not kept it, so it is tapped again.
  await expect(page.getByText('请先放水片刻')).toBeVisible()
  await press(page, '收藏')
  await expect(told(page)).toContainText('收藏成功')
  await press(page, '我来说两句...')
  await press(page, '发布')
  await expect(told(page)).toContainText('评论内容不能为空')
  await page.getByPlaceholder('请输入内容').fill('谢谢提醒')
  await press(page, '发布')
  await expect(told(page)).toContainText('评论成功,但需审核才能查看')
  // The count leaves out what still waits for its review, so it stays at 0.
  await expect(page.getByText('评论列表(0 条)')).toBeVisible()
  const waiting = await callAs(page, address, 'official', 'GET', 'core/servicecomment/list?checkStatus=0')
  // Takes the first waiting comment, which must be the one just written. With none waiting this
  // would throw.
  const [{ id }] = waiting.data as [{ id: number }]
  await callAs(page, address, 'official', 'PUT', 'core/servicecomment', { id, checkStatus: '9' })
  await page.goBack()
  // Going back has to fetch the count again: it was 0 when the article was left.
  await expect(page.getByRole('button', { name: '评论' })).toHaveText('1')
  await press(page, '评论')
  await expect(page.getByText('谢谢提醒')).toBeVisible()

  await open('views/core/mycollect/index')
  await cards(page).filter({ hasText: '停水检修' }).getByRole('button', { name: '详情' }).tap()
  const star = page.getByRole('button', { name: '收藏' })
  await expect(star).toHaveAttribute('aria-pressed', 'true')
  // Another phone has taken it out meanwhile: the tap keeps it again, and the star says so.
  const item = { infoId: 1, infoSourceMain: '咨询新闻', infoSourceDeputy: '咨询新闻' }
  // The same request keeps an article or, if it is kept already, takes it out. The page knows
  // nothing of this call, so its star is still pressed when it is tapped.
  await callAs(page, address, 'resident', 'POST', 'core/servicefavorites/savefavorites', item)
  await press(page, '收藏')
  await expect(told(page)).toContainText('收藏成功')
  await expect(star).toHaveAttribute('aria-pressed', 'true')
  await press(page, '收藏')
  await expect(told(page)).toContainText('已取消收藏')
  await page.goBack()
  await expect(cards(page).filter({ hasText: '停水检修' })).toHaveCount(0)
})

test('an article without a review shows comments at once and counts them', async ({ page, signInAs, open }) => {
  await signInAs('resident')
  await open('views/core/news/newsRelease/index?categoryId=15')
  await page.locator('.news-cell:visible', { hasText: '早点摊' }).tap()
  await press(page, '评论')
  const comment = page.getByPlaceholder('请输入内容')
  // The tags must come out as plain text. Rendered as markup, they would be missing from the text
  // that is looked for below.
  await comment.fill('<b>豆沙包</b>最好吃')
  await page.reload()
  await expect(comment).toHaveValue('<b>豆沙包</b>最好吃')
  // Whose reply is lost and who then says it better has said it once; what follows is another comment.
  await loseReply(page, /servicecomment\?/)
  await press(page, '发布')
  await expect(told(page)).toContainText('连接不上服务器')
  // The first text has reached the server though its reply was lost, so the changed one must
  // replace it rather than join it.
  await comment.fill('<b>豆沙包</b>还是最好吃')
  await press(page, '发布')
  await expect(page.getByText('<b>豆沙包</b>还是最好吃')).toBeVisible()
  // The emptied field marks the end of that comment; what is typed next counts as a new one.
  await expect(comment).toHaveValue('')
  await comment.fill('油条也好')
  await press(page, '发布')
  // One for the buns and one for 油条. A 3 would mean that the lost one had been stored twice.
  await expect(page.getByText('评论列表(2 条)')).toBeVisible()
  await page.goBack()
  await expect(page.getByRole('button', { name: '评论' })).toHaveText('2')
})

test('a shared article opens for whoever has its link, and nobody is led to an address that is none', async ({
  page,
  open,
  address,
}) => {
  // Goes straight to the shared page, without the helper that opens the app's views.
  await page.goto(`${address}/web/articlePublic.html?id=1`)
  await expect(page.getByText('请先放水片刻')).toBeVisible()
  // Put into a frame, such an address would run as script, so no frame may appear at all.
  await open('views/core/news/newsRelease/newsNavigate?url=javascript:alert(1)')
  await expect(page.locator('iframe')).toHaveCount(0)
  // An article that can't be shown ends in a message with a way back.
  await open(`${view}?id=99999`)
  await expect(page.getByText('当前账号无权限查看，请联系管理员!')).toBeVisible()
  await expect(page.getByRole('button', { name: '返回' })).toBeVisible()
})
