import { state } from '../state'

/** Makes the lists of tasks load again. */
export const updateTaskList = () => void (state.isUpdate = !state.isUpdate)

/** Makes the lists of a task's files load again. */
export const changeFileUpload = () => void (state.isUpdateFileupLoad = !state.isUpdateFileupLoad)
