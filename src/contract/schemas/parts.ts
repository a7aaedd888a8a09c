import * as z from 'zod'

export const id = z.int()
export const count = z.int().min(0)
export const byte = z.int().min(0).max(0xff)
export const word = z.int().min(0).max(0xffff)

/** What a person wrote. Too much of it is cut off. */
export const prose = z.string().transform((text) => text.slice(0, 1000))

/** A list that an odd item is left out of; `leftOut` counts those. */
export const sieve = <Item>(item: z.ZodType<Item>, most: number) =>
  z
    .array(item.optional().catch(undefined))
    .max(most)
    .default([])
    .transform((all) => {
      const items = all.filter((one) => one !== undefined)
      return { items, leftOut: all.length - items.length }
    })

/** A pager counts its pages one by one. */
const MOST_PAGES = 10_000
/** Far more than any server puts on a page. */
const MOST_LISTED = 100

/** One page of a public list. Views tell its items apart by their ids. */
export const listed = <Item>(item: z.ZodType<Item>, idOf: (item: Item) => number) =>
  sieve(item, MOST_LISTED).transform(({ items }) => [...new Map(items.map((one) => [idOf(one), one])).values()])

export const pageCount = (perPage = 1) => count.transform((total) => Math.min(MOST_PAGES, Math.ceil(total / perPage)))
