interface Paper {
  title: string
  lines: readonly string[]
}

/** The documents that lie in the project's folders and chats. */
const papers: Record<string, Paper> = {
  'crane-briefing': {
    title: '塔吊作业安全技术交底',
    lines: [
      '工程名称：云栖湾三期住宅项目　　　　交底人：郑海波',
      '',
      '一、作业前检查吊索具、限位器和制动器，发现异常立即停用并上报。',
      '二、严格执行“十不吊”，指挥信号不明不得起吊。',
      '三、六级以上大风停止作业，吊钩升至最高处，松开回转制动。',
      '四、吊物下方严禁站人，起吊半径内设置警戒区。',
      '五、交接班时当面说明设备状况，并填写运行记录。',
      '',
      '接受交底人：于长河、蒋春来、潘玉梅',
    ],
  },
  'warning-signs': {
    title: '安全警示牌布置要求',
    lines: [
      '一、围墙每隔二十米设一块，下沿离地一米五。',
      '二、洞口、临边、配电箱旁必须有对应的警示牌。',
      '三、脱落或看不清的，当天更换。',
    ],
  },
  'weekly-report': {
    title: '工程周报',
    lines: [
      '项目：云栖湾三期住宅项目　　　　编制：林晓',
      '',
      '本周完成：3号楼九层顶板混凝土浇筑；2号楼外架搭设至十二层。',
      '下周计划：3号楼十层墙柱钢筋绑扎；地下室东区防水施工。',
      '在场人数：管理人员 12 人，作业人员 96 人。',
      '质量安全：整改巡检问题 7 项，无安全事故。',
      '需要协调：二标段钢筋到货推迟两天，已调整绑扎顺序。',
    ],
  },
  'concrete-report': {
    title: '混凝土试块抗压强度检验报告',
    lines: [
      '委托单位：青禾筑工建设集团有限公司　　　　强度等级：C35',
      '',
      '部位：3号楼八层墙柱　　　　龄期：28 天',
      '试块一：41.2 MPa　　试块二：39.8 MPa　　试块三：40.6 MPa',
      '平均值：40.5 MPa，达到设计强度的 116%。',
      '结论：合格。',
    ],
  },
}

export const paperOf = (name: string) => (Object.hasOwn(papers, name) ? papers[name] : undefined)

/** Characters as a PDF's Chinese standard font counts them. */
const hex = (text: string) => `<${Buffer.from(text, 'utf16le').swap16().toString('hex')}>`

const dictionary = '/BaseFont /STSong-Light'

/** One A4 page. The text names a font that every reader brings along, so nothing is embedded. */
export function pdfOf({ title, lines }: Paper): Buffer {
  const text = lines.map((line) => `${hex(line)} Tj T*`).join('\n')
  const content = `BT /F 20 Tf 64 760 Td ${hex(title)} Tj ET\n1 w 64 744 m 531 744 l S\nBT /F 11 Tf 24 TL 64 712 Td\n${text}\nET`
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    '<< /Type /Pages /Kids [3 0 R] /Count 1 >>',
    '<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Resources << /Font << /F 5 0 R >> >> /Contents 4 0 R >>',
    `<< /Length ${content.length} >>\nstream\n${content}\nendstream`,
    `<< /Type /Font /Subtype /Type0 ${dictionary} /Encoding /UniGB-UCS2-H /DescendantFonts [6 0 R] >>`,
    `<< /Type /Font /Subtype /CIDFontType0 ${dictionary} /CIDSystemInfo << /Registry (Adobe) /Ordering (GB1) /Supplement 2 >> /FontDescriptor 7 0 R /DW 1000 /W [1 95 500] >>`,
    '<< /Type /FontDescriptor /FontName /STSong-Light /Flags 6 /FontBBox [-25 -254 1000 880] /ItalicAngle 0 /Ascent 880 /Descent -120 /CapHeight 880 /StemV 93 >>',
  ]
  let file = '%PDF-1.4\n'
  const places = objects.map((object, at) => {
    const place = file.length
    file += `${at + 1} 0 obj\n${object}\nendobj\n`
    return `${String(place).padStart(10, '0')} 00000 n \n`
  })
  const end = `trailer\n<< /Size ${objects.length + 1} /Root 1 0 R >>\nstartxref\n${file.length}\n%%EOF\n`
  return Buffer.from(`${file}xref\n0 ${objects.length + 1}\n0000000000 65535 f \n${places.join('')}${end}`)
}
