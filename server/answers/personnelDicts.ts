import type { PersonnelDicts, SelectDicts } from '@/utils/api/personnelDicts'
import { answers, type Ask, type ReplyTo } from '../answers.ts'

const dicts = {
  dict_workKinds:
    '木工 钢筋工 混凝土工 瓦工 架子工 电工 焊工 塔吊司机 升降机司机 信号工 防水工 油漆工 普工'.split(' '),
  dict_zhengzhimianmiaos: '群众 共青团员 中共党员'.split(' '),
  dict_xuelis: '小学 初中 高中 中专 大专 本科 硕士'.split(' '),
  dict_hunyinzhuangkuangs: '未婚 已婚 离异'.split(' '),
  dict_minzus: '汉 回 土家 苗 壮 彝 藏 维吾尔 蒙古 布依'.split(' '),
  dict_appprojectcompanytype: '建设单位 施工单位 总包单位 专业分包 劳务分包 监理单位 勘察单位 设计单位'.split(
    ' ',
  ),
} satisfies PersonnelDicts

/** The roles of each kind of company by its code; 6 stands for all others, whose people have a kind of work. */
const roles: Record<string, string[]> = {
  1: '项目负责人 现场代表 成本工程师'.split(' '),
  2: '项目经理 生产经理 技术负责人 安全总监 施工员 质量员 安全员 资料员 测量员 材料员 预算员'.split(' '),
  3: '总监理工程师 专业监理工程师 监理员'.split(' '),
  4: '勘察负责人 勘察员'.split(' '),
  5: '设计负责人 建筑设计师 结构设计师'.split(' '),
  6: dicts.dict_workKinds,
}

const rolesOf = ({ params }: Ask) =>
  (roles[params.code ?? ''] ?? []).map((name, at) => ({ id: `${params.code}${at + 1}`, name }))

export default answers({
  'POST /project-api/project-personnel/select-all-dicts': (): ReplyTo<typeof SelectDicts> => dicts,
  'GET /app-api/appDict/personnelType/:code': rolesOf,
  'GET /user/personnelType/:code': rolesOf,
})
