/** One kind of risk, which is a data app; the first of an area stands for all of them together. */
export interface Kind {
  /** Several are joined by ",". */
  code: string
  name: string
  /** Its records can be listed. */
  bz: boolean
}

const area = (name: string, icon: string, kinds: Record<string, string> = {}) => {
  const codes = Object.keys(kinds)
  const total = { code: codes.join(), name: '合计', bz: false }
  const known = codes.map((code) => ({ code, name: kinds[code]!, bz: true }))
  return { name, icon: `icon-${icon}`, kinds: codes.length ? [total, ...known] : [] }
}

export const areas: { name: string; icon: string; kinds: Kind[] }[] = [
  area('安全生产', 'safety', {
    fxdtz_aqscwxbz: '危险化学品和烟花爆竹企业',
    fxdtz_aqsczdwxy: '危险化学品企业重大危险源',
    fxdtz_aqscfmks: '非煤矿山企业',
    fxdtz_aqsczmhy: '工贸重点监管企业',
    fxdtz_aqscmkxx: '煤矿企业',
  }),
  area('信访维稳', 'complaint', { fxdtz_xf001: '信访隐患排查登记情况' }),
  area('社会治安', 'police'),
  area('疫情防控', 'health'),
  area('舆情监控', 'monitor', { fxdtz_yqjkyqczqkdj: '舆情处置情况登记' }),
  area('金融稳定', 'money', {
    fxdtz_jrfxffjzzdxf: '非法集资重点信访案件维稳处置登记',
    fxdtz_jrfxgfxjrjg: '高风险金融机构风险排查处置登记',
  }),
  area('民生保障', 'family', { fxdtz_msbzsrqgy: '水热气供应情况日调度登记' }),
  area('监督整改', 'edit'),
]
