import './banner.css'

/** The picture of all wishes. */
export const banner = '/static/shequ/weixinyuan-banner.png'
