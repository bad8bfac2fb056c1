import type { Account } from './accounts'
import type { Session } from './live'
import { refuse } from './refusal'

/** `'core/x/:id'` gives {id: string}. */
type Params<Path extends string> = Path extends `${infer First}/${infer Rest}`
  ? Params<First> & Params<Rest>
  : Path extends `:${infer Name}?`
    ? { [Key in Name]?: string }
    : Path extends `:${infer Name}`
      ? { [Key in Name]: string }
      : unknown

export interface Call<User = Account, Path extends string = string> {
  params: Params<Path>
  query: Record<string, string | undefined>
  /** What the app tells in the query besides: see `src/utils/request/once.ts`. */
  marks?: { saveKey?: string; former?: string; changed?: string; seen?: string }
  /** What the same form had stored when its reply was lost; only for an answer that `goesOn` with it. */
  stored?: unknown
  /** JSON, form fields, multipart (files as `Upload`) or `{ text }`. Nothing in it is certain to be there. */
  body: <Body extends object = Record<string, unknown>>() => Partial<Body>
  /** Who acts, from the session alone. */
  user: User
  session: Session | undefined
  /** Scheme and host under which this server was called. */
  origin: string
  request: Request
}

export type Answer<User, Path extends string> = (call: Call<User, Path>) => unknown

export interface Manner {
  /** Whether a form that was changed after its reply was lost is not refused: see `stored`. */
  goesOn?: (call: Call<Account | undefined>) => unknown
}

type Add<User> = <Path extends string>(path: Path, answer: Answer<User, Path>, manner?: Manner) => void

/**
 * What an answer gives back becomes `data` of the envelope; a `Response` (such as `bare(…)`) goes out as it is. Calls are
 * answered one after the other: what takes long is given back as a function, which runs while others are answered.
 */
export interface Routes<User> {
  get: Add<User>
  post: Add<User>
  put: Add<User>
  delete: Add<User>
}

export const methods = ['get', 'post', 'put', 'delete'] as const

export interface Route extends Manner {
  method: (typeof methods)[number]
  path: string
  /** Only where nothing else answers the path. */
  spare: boolean
  answer: Answer<Account | undefined, string>
}

export function routesInto(list: Route[], prefix: string, spare = false): Routes<Account | undefined> {
  const add = (method: Route['method']) => (path: string, answer: unknown, manner?: Manner) =>
    void list.push({ method, path: `/${prefix}/${path}`, spare, answer: answer as Route['answer'], ...manner })
  return { get: add('get'), post: add('post'), put: add('put'), delete: add('delete') }
}

/** The same routes, closed to those who are not signed in, or whom the rule leaves out. */
export function signedInOnly(routes: Routes<Account | undefined>, may = (_user: Account) => true): Routes<Account> {
  const closed = { ...routes } as Routes<Account>
  for (const method of methods)
    closed[method] = (path, answer, manner) =>
      routes[method](
        path,
        (call) => {
          if (!call.user) throw refuse('请先登录', 401)
          if (!may(call.user)) throw refuse('您没有权限进行此操作')
          return answer(call as Parameters<typeof answer>[0])
        },
        manner,
      )
  return closed
}

const rank = (path: string) => path.replaceAll(/[^/:]+/g, 'a').replaceAll(/:a\??/g, 'b')

/** Fixed paths before those with a parameter, so that the order in which features are read does not matter. */
export const bySpecificity = (one: Route, other: Route) =>
  Number(one.spare) - Number(other.spare) || rank(one.path).localeCompare(rank(other.path))
