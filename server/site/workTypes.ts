/*
 * Turns a compact table of recruitment groups into a tree of three levels, and the region list
 * into a tree of provinces and their cities. Both are built once, on load. Work types get ids from
 * their positions in the table, while cities keep their region codes as ids.
 */
import type { CityNode, WorkTypeNode } from '@/utils/api/recruit'
import { regionsBelow } from './regions.ts'

/** The groups of recruitment: their sub-groups, and the work types of these. */
const groups: Record<string, Record<string, string>> = {
  主体结构: {
    钢筋: '钢筋工 钢筋下料工 钢筋绑扎工 套筒连接工',
    模板: '木工 铝模工 爬模工',
    混凝土: '混凝土工 泵车操作工 地泵工 养护工',
    砌筑: '瓦工 抹灰工 小砌块工',
    脚手架: '架子工 吊篮安装工 爬架工',
  },
  机电安装: {
    电气: '电工 弱电工 桥架安装工 防雷接地工',
    给排水: '水暖工 管道工 消防工',
    通风空调: '通风工 空调安装工 保温工',
    焊接: '焊工 氩弧焊工 钢结构焊工',
  },
  装饰装修: {
    墙地面: '镶贴工 油漆工 涂料工 地坪工',
    吊顶隔墙: '吊顶工 轻钢龙骨工 石膏板工',
    门窗幕墙: '门窗安装工 幕墙工 玻璃工',
    防水: '防水工 注浆堵漏工',
  },
  机械操作: {
    起重: '塔吊司机 升降机司机 汽车吊司机 信号工 司索工',
    土方: '挖掘机司机 装载机司机 推土机司机 压路机司机 自卸车司机',
    桩基: '旋挖钻机司机 静压桩工 打桩工',
  },
  市政园林: {
    道路: '摊铺工 沥青工 路缘石工',
    管网: '顶管工 管网安装工 井砌筑工',
    绿化: '绿化工 园林工 苗木养护工',
  },
  现场管理: {
    管理: '施工员 质量员 安全员 资料员 测量员',
    后勤: '普工 保洁员 保安 厨师 仓库管理员',
  },
}

/**
 * The second work type in the first sub-group of the first group gets 1102, below 11 and 1.
 * Inserting an entry shifts the ids after it. The names are split at single spaces, so a double
 * space would make a nameless work type.
 */
export const workTypes: WorkTypeNode[] = Object.entries(groups).map(([group, wholes], at) => ({
  id: `${at + 1}`,
  name: group,
  children: Object.entries(wholes).map(([whole, types], below) => ({
    id: `${at + 1}${below + 1}`,
    name: whole,
    children: types.split(' ').map((name, index) => ({ id: `${at + 1}${below + 1}0${index + 1}`, name })),
  })),
}))

/** The cities below their provinces. */
export const cityTree: CityNode[] = regionsBelow('100000').map(({ code, name }) => ({
  id: code,
  name,
  children: regionsBelow(code).map((city) => ({ id: city.code, name: city.name, children: [] })),
}))
