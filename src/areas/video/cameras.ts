import { shallowRef, watch } from 'vue'
import { usePagedList } from '@/composables/pagedList'
import { currentDetail } from '@/store/modules/project'
import { equipment } from '@/utils/api/devices'

/** The cameras of the current project, by a part of their name. What plays goes on while another name is searched. */
export function useCameras() {
  const name = shallowRef('')
  const cameras = usePagedList(
    async () => {
      const { supervise_unique_id } = await currentDetail()
      const query = { equipment_type: 'Camera', supervise_unique_id, equipment_name: name.value }
      const records = (await equipment.queryDevice(query)).data ?? []
      return { data: { records, total: records.length } }
    },
    { size: Infinity },
  )
  watch(name, cameras.reload)
  return { name, cameras }
}
