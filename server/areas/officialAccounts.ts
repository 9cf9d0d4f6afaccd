/*
 * Answers the requests of the official-account pages: home and search, following, articles with
 * votes and comments, and the chat with an account. Most endpoints look up the account, article or
 * person first, then build their answer from the records in the official store through
 * accountEntry and articleEntry, which also turn picture paths into full addresses. What an
 * account says, be it a menu text, an article card or an automatic reply, goes through sayTo into
 * the messaging engine and not into the endpoint's answer. Two desk actions let somebody write as
 * an account or publish for it.
 */
import type { ArticleEntry } from '../../src/pages/public/types.ts'
import { deskAction } from '../core/desk.ts'
import { web } from '../core/http.ts'
import {
  type Call,
  gone,
  officialEndpoint,
  people,
  personOf,
  refuse,
  type Stored,
  unreadCounter,
} from '../core/index.ts'
import { stamp } from '../core/times.ts'
import { answerFor, saidIn, say } from './messaging.ts'
import {
  type Account,
  accounts,
  type Article,
  articleReactions,
  articles,
  ballots,
  commentReactions,
  engineId,
  followers,
  type MenuItem,
  newestFirst,
  type Topic,
  toHtml,
  topics,
} from './official/store.ts'
import './official/seeds.ts'
import { sendCover } from './pictures.ts'

/** The official-account server: accounts with their articles, and what readers do with them. */

type Origin = Pick<Call, 'origin'>
/**
 * The pages get 1 for yes and 2 for no. Both are truthy, so compare with the number.
 */
const yes = (is: boolean) => (is ? 1 : 2)
const accountOf = (id: number | string) => accounts.get(id) ?? gone('该公众号不存在')
const articleOf = (id: number | string) => articles.get(id) ?? gone('该文章不存在')
const follows = (accountId: number, userId: number) => followers.count({ accountId, userId }) > 0

/**
 * Pages count from 1: page 2 of size 5 skips five rows and gives the next five. A page past the
 * end is empty.
 */
function pageOf<Row>(rows: Row[], call: Call<'pageNum' | 'pageSize'>): Row[] {
  const size = call.number('pageSize', 5)
  return rows.slice((call.number('pageNum', 1) - 1) * size).slice(0, size)
}

const accountEntry = ({ id, nickname, icon }: Stored<Account>, { origin }: Origin) => ({
  id,
  nickname,
  headImg: `${origin}/menu/tile/${icon}.png`,
})

/**
 * The like count adds those from elsewhere to those given here. The cover address leads to the
 * route below, which draws the picture on request.
 */
function articleEntry(article: Stored<Article>, call: Origin): ArticleEntry {
  const { nickname, headImg } = accountEntry(accountOf(article.accountId), call)
  return {
    id: article.id,
    title: article.title,
    introduce: article.introduce,
    coverImg: `${call.origin}/official/cover/${article.id}.svg`,
    visitNumber: article.reads,
    fabulousNumber: article.likesElsewhere + articleReactions.likes(article.id).length,
    evaluateNumber: articleReactions.comments(article.id).length,
    nickname,
    headImg,
    publishTime: article.publishTime,
  }
}

web.get('/official/cover/:id{[0-9]+\\.svg}', (context) => {
  // parseInt stops at the dot, so "12.svg" gives 12.
  const article = articles.get(Number.parseInt(context.req.param('id')))
  return article ? sendCover(context, article.icon, article.accountId) : context.notFound()
})

/**
 * The place in this list is the number in the picture's address. The route below admits 0 to 2
 * only, so a fourth banner needs a wider pattern there.
 */
const banners = [
  { title: '展会准备清单', icon: 'list-checks', link: '/web/#/topics/exhibition' },
  { title: '本周最多人读', icon: 'flame', popular: true },
  { title: '写给新同事', icon: 'sprout', link: '/web/#/topics/beginners' },
]
web.get('/official/banner/:number{[0-2]\\.svg}', (context) => {
  const number = Number.parseInt(context.req.param('number'))
  return sendCover(context, banners[number]!.icon, number, banners[number]!.title)
})

/**
 * Sorts a copy; articles with equal reads keep their stored order.
 */
const mostRead = () => articles.where().toSorted((one, other) => other.reads - one.reads)

officialEndpoint('getHome', (call) => {
  // The popular banner has no link of its own: it points to the most read article by id, with
  // jumpType 2, while the others open a page with jumpType 1.
  const [favourite] = mostRead()
  return {
    bannerModelList: banners.map(({ link, popular }, number) => ({
      url: `${call.origin}/official/banner/${number}.svg`,
      ...(popular && favourite
        ? { jumpType: 2, referenceId: favourite.id, nickname: accountOf(favourite.accountId).nickname }
        : { jumpType: 1, link: `${call.origin}${link}` }),
    })),
    accountModelList: accounts.where().map((account) => accountEntry(account, call)),
  }
})

officialEndpoint('getHomePageArticle', (call) => {
  const { id } = personOf(call.text('userId'))
  // Functions rather than lists, so that only the feed asked for is worked out. An unknown type
  // gives an empty page.
  const feeds: Record<number, () => Stored<Article>[]> = {
    1: mostRead,
    2: () => newestFirst(articles.where()),
    3: () => newestFirst(articles.where(({ accountId }) => follows(accountId, id))),
  }
  const found = feeds[call.number('type')]?.() ?? []
  return { modelItemList: pageOf(found, call).map((article) => articleEntry(article, call)) }
})

officialEndpoint('getHomeSearch', (call) => {
  const text = call.text('name').trim().toLowerCase()
  // Every text includes the empty one, so without this line a blank search would return
  // everything.
  if (!text) return { getHomeSearchModels: [] }
  const holds = (...texts: string[]) => texts.some((one) => one.toLowerCase().includes(text))
  const foundAccounts = accounts.where(({ nickname, introduce }) => holds(nickname, introduce))
  // An article is also found by its account's nickname, so a search for an account brings its
  // articles along.
  const foundArticles = newestFirst(
    articles.where(({ title, introduce, accountId }) => holds(title, introduce, accountOf(accountId).nickname)),
  )
  return {
    getHomeSearchModels: [
      ...foundAccounts.map((account) => ({ ...accountEntry(account, call), articleModel: null })),
      ...foundArticles.map((article) => {
        // The search page knows the comment count by another name and wants the time in
        // milliseconds.
        const { evaluateNumber: commentNumber, publishTime, ...entry } = articleEntry(article, call)
        // With T in place of the space the text is an ISO date-time, read in the server's time
        // zone.
        const time = new Date(publishTime.replace(' ', 'T')).getTime()
        const articleModel = { ...entry, commentNumber, publishTime: time }
        return { ...accountEntry(accountOf(article.accountId), call), articleModel }
      }),
    ],
  }
})

officialEndpoint('getFollowList', (call) => {
  const found = followers.where({ userId: personOf(call.text('userId')).id })
  return { accountItems: pageOf(found, call).map(({ accountId }) => accountEntry(accountOf(accountId), call)) }
})

officialEndpoint('getAccountInfo', (call) => {
  const account = accountOf(call.text('id'))
  const own = newestFirst(articles.where({ accountId: account.id }))
  const isFollow = yes(follows(account.id, personOf(call.text('userId')).id))
  return {
    account: { ...accountEntry(account, call), introduce: account.introduce, isFollow },
    modelItemList: own.map((article) => articleEntry(article, call)),
  }
})

officialEndpoint('addFollow', (call) => {
  const own = { accountId: accountOf(call.text('accountId')).id, userId: personOf(call.text('userId')).id }
  const found = followers.find(own)
  // One endpoint serves both ways: a second call by the same user ends the following.
  if (found) followers.remove(found.id)
  else followers.add(own)
  return {}
})

// Articles

const ended = ({ endTime }: Topic) => endTime < stamp()
/**
 * Option 2 of topic 3 becomes 302. Ids stay distinct as long as a topic has at most 100 options.
 */
const optionId = (topicId: number, option: number) => topicId * 100 + option

/**
 * A user may take part only while the vote runs and no ballot of theirs exists. checkIds holds the
 * one option chosen, or nothing.
 */
function topicFor(topic: Stored<Topic>, userId: number) {
  const vote = ballots.find({ topicId: topic.id, userId })
  return {
    id: topic.id,
    title: topic.title,
    endTime: topic.endTime,
    partake: yes(!vote && !ended(topic)),
    checkIds: vote ? [optionId(topic.id, vote.option)] : [],
    voteOptionResponseList: topic.options.map((name, option) => ({ id: optionId(topic.id, option), name })),
  }
}

officialEndpoint('getArticleInfo', (call) => {
  const article = articleOf(call.text('id'))
  const { id: userId } = personOf(call.text('userId'))
  // closed names the one thing readers may not do, likes or comments; without it both flags below
  // say yes.
  const { accountId, content, closed } = article
  return {
    articleModelItem: {
      ...articleEntry(article, call),
      accountId,
      content: call.withAddresses(content),
      isFollow: yes(follows(accountId, userId)),
      isFabulous: yes(articleReactions.likedBy(article.id, userId)),
      fabulous: yes(closed !== 'likes'),
      comment: yes(closed !== 'comments'),
    },
    voteTopicResponseList: topics.where({ articleId: article.id }).map((topic) => topicFor(topic, userId)),
  }
})

officialEndpoint('addArticleViews', (call) => {
  const { id, reads } = articleOf(call.text('articleId'))
  // Counts calls, not readers: opening an article twice adds two. The sum decides the order in
  // mostRead.
  articles.patch(id, { reads: reads + 1 })
  return {}
})

officialEndpoint('getArticleDiscussList', (call) => {
  const { id: userId } = personOf(call.text('userId'))
  // Reversed before paging, so that page 1 holds the latest comments.
  const said = articleReactions.comments(articleOf(call.text('id')).id).toReversed()
  return {
    modelList: pageOf(said, call).map(({ id, name, avatar, content }) => ({
      id,
      userName: name,
      headImg: avatar && `${call.origin}/admin${avatar}`,
      content,
      isFabulous: yes(commentReactions.likedBy(id, userId)),
      fabulousNumber: commentReactions.likes(id).length,
    })),
  }
})

officialEndpoint('addArticleEvaluate', (call) => {
  const { id, closed } = articleOf(call.text('articleId'))
  if (closed === 'comments') refuse('该文章禁止评论')
  articleReactions.comment(id, call.text('userId'), call.text('content'))
  return {}
})

officialEndpoint('userFabulous', (call) => {
  const [id, userId] = [call.number('referenceId'), call.text('userId')]
  // Type 2 means a comment and referenceId is then the comment's id; with any other type it is an
  // article's.
  if (call.number('type') === 2) commentReactions.like(id, userId)
  else if (articleOf(id).closed === 'likes') refuse('该文章禁止点赞')
  else articleReactions.like(id, userId)
  return {}
})

officialEndpoint('addUserVote', (call) => {
  const topic = topics.get(call.text('voteTopicId')) ?? gone('该投票不存在')
  const own = { topicId: topic.id, userId: personOf(call.text('userId')).id }
  // Turns the id back into a place by building each option's id anew. An id from another topic
  // gives -1, which is refused below.
  const option = topic.options.findIndex((_, index) => optionId(topic.id, index) === call.number('voteOptionId'))
  // The order decides what the user is told: somebody late or voting twice hears that first, even
  // if the option is wrong as well. Nothing is stored until all three checks have passed.
  if (ended(topic)) refuse('投票已截止')
  if (ballots.find(own)) refuse('您已参与过该投票')
  if (option < 0) refuse('请先选择')
  ballots.add({ ...own, option })
  return {}
})

// Conversations

officialEndpoint('getUserToken', () => ({}))
officialEndpoint('getRongToken', (call) => ({ rongYunId: engineId(accountOf(call.text('accountId')).id) }))

/**
 * Account 4, column 1, row 2 becomes 412. Columns and rows must stay below 10, or ids of different
 * entries collide. Moving an entry changes its id.
 */
const entryId = (accountId: number, column: number, row: number) => accountId * 100 + column * 10 + row

// A link entry carries its address, so the page can open it directly. The others get menuType 1
// and no content; getMessageContent acts on their id.
officialEndpoint('getAppMenu', (call) => {
  const { id, menu } = accountOf(call.text('accountId'))
  return {
    menuItemList: menu.map(({ name, entries }, column) => ({
      name,
      sort: column,
      submenuItemList: entries.map((entry, row) => ({
        id: entryId(id, column, row),
        name: entry.name,
        ...('link' in entry ? { menuType: 2, messageContent: call.origin + entry.link } : { menuType: 1 }),
      })),
    })),
  }
})

/**
 * The content is spread last, so a caller can override the message type: sendCard sends 0 in place
 * of 2.
 */
const sayTo = (userId: number | string, accountId: number, content: object) =>
  say({ userId: engineId(accountId), type: 'private', targetId: String(userId), messageType: 2, ...content })

function sendCard(userId: number, article: Stored<Article>, call: Origin): void {
  const {
    id,
    title: name,
    introduce: introduction,
    nickname: subName,
    coverImg: subImg,
    ...entry
  } = articleEntry(article, call)
  const { visitNumber: lookNum, fabulousNumber: zanNum, evaluateNumber: msgNum } = entry
  const content = { id, name, introduction, subName, subImg, lookNum, zanNum, msgNum }
  sayTo(userId, article.accountId, { messageType: 0, content })
}

// The id alone tells which entry was tapped, so the ids of every account's menu are built again
// until one matches. The account then speaks in the chat and the answer itself stays empty. With
// newest but no article yet, nothing is said. An id found nowhere, as after a menu change, is
// refused.
officialEndpoint('getMessageContent', (call) => {
  const { id: userId } = personOf(call.text('userRYId'))
  for (const { id, menu } of accounts.where()) {
    const entries = menu.flatMap(({ entries }, column) =>
      entries.map((entry, row) => [entryId(id, column, row), entry] as const),
    )
    const entry: MenuItem | undefined = new Map(entries).get(call.number('id'))
    const [newest] = newestFirst(articles.where({ accountId: id }))
    if (entry && 'text' in entry) sayTo(userId, id, { text: entry.text })
    if (entry && 'newest' in entry && newest) sendCard(userId, newest, call)
    if (entry) return {}
  }
  return refuse('该菜单已更新，请重新进入')
})

const received = '您好，您的留言已收到，编辑会在工作日回复您。'
// Runs once on loading, after the imported seeds have stored their accounts; an account added
// later gets no automatic reply until the next start.
for (const { id } of accounts.where()) {
  answerFor(engineId(id), ({ senderUserId, ...chat }) => {
    // Replies once per conversation, recognised by the exact text. Changing the wording makes it
    // go out once more to people who had the old one.
    if (!saidIn(senderUserId, chat).some(({ text }) => text === received)) sayTo(senderUserId, id, { text: received })
  })
}

// Gives a single row for all accounts, showing the newest article. Its size stays 0, and time and
// id both come from that article, or are 0 without one.
unreadCounter(() => {
  const [newest] = newestFirst(articles.where())
  const time = newest ? new Date(newest.publishTime.replace(' ', 'T')).getTime() : 0
  return [
    {
      type: 12,
      size: 0,
      title: '公众号',
      content: newest ? `${accountOf(newest.accountId).nickname}：${newest.title}` : '暂无文章',
      img: '/menu/tile/rss.png',
      time: '',
      timeLone: time,
      idValue: time,
    },
  ]
})

const account = {
  label: '公众号',
  // A function, so that the choices are read from the store at each call. The ids become text
  // keys, which accountOf accepts.
  choices: () => Object.fromEntries(accounts.where().map(({ id, nickname }) => [id, nickname])),
}
deskAction('officialMessage', {
  title: '以公众号身份回复',
  fields: { account, phone: '收信人', text: '内容' },
  run({ account, phone, text }) {
    const reader = people.find({ phone: phone! }) ?? refuse('没有这个人')
    sayTo(reader.id, accountOf(account!).id, { text })
  },
})
deskAction('officialArticle', {
  title: '发布公众号文章',
  fields: { account, title: '标题', text: '正文' },
  // The article borrows its account's icon, and its introduction is the first 60 characters of the
  // raw text, markers such as "## " included. Without closed, it is open to likes and comments.
  run({ account, title, text }) {
    const { id: accountId, icon } = accountOf(account!)
    const own = { icon, title: title!, introduce: text!.slice(0, 60), reads: 0, likesElsewhere: 0 }
    articles.add({ ...own, accountId, publishTime: stamp(), content: toHtml(text!) })
  },
})
