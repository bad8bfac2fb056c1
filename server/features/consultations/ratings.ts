/*
 * Keeps one rating per asker, question and lawyer, a newer one replacing the older, and refreshes
 * the lawyer's rateAvg whenever one is added. The caller's mayRate has the last word on who may
 * rate. The adding hook and the route share the same lookup, find.
 */
import type { LawyerRating } from '../../../src/api/cityservice/legalserviceconsule'
import type { Account } from '../../core/accounts'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { lawyerOf } from '../lawyers'
import { average, ratings as samples } from '../lawyers/samples'

type Rating = LawyerRating & { createUserId: number }

/** What askers think of the lawyers who have answered them. */
export function ratingsOf(server: Server, mayRate: (rating: Rating, user: Account) => boolean) {
  const path = 'cityservice/legalservicerate'
  // Ids are compared as text because route parameters arrive as strings. The slash keeps question
  // 1 with lawyer 23 apart from question 12 with lawyer 3.
  const find = (question: unknown, lawyer: unknown, { userId }: Account) =>
    ratings.rows.find(
      (one) => `${one.consuleId}/${one.lawyerId}` === `${question}/${lawyer}` && one.createUserId === userId,
    )

  const ratings = server.table<Rating>(path, {
    see: 'owner',
    add: 'users',
    adding(rating, { user }) {
      // The comparison is strict, so 0, 4.5 and the text "5" are all refused.
      if (![1, 2, 3, 4, 5].includes(rating.rate) || !mayRate(rating, user)) throw refuse('您不能进行此评价')
      // A second one takes the place of the first.
      const before = find(rating.consuleId, rating.lawyerId, user)
      if (before) ratings.remove(before.id)
      // Has to follow the removal, or the replaced rate would still count: a 2 that replaces a 5,
      // beside another asker's 4, averages 2 and 4.
      const others = ratings.rows.filter(({ lawyerId }) => lawyerId === rating.lawyerId)
      lawyerOf(server, rating.lawyerId)!.rateAvg = average([rating, ...others].map(({ rate }) => rate))
    },
    rows: samples,
  })
  server.get(`${path}/:question/:lawyer`, ({ params, user }) => find(params.question, params.lawyer, user))
  return ratings
}
