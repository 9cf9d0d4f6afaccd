import { endpoint, ok, refuse } from '../core/index.ts'
import { dropFile, keepFile } from '../core/files.ts'

// The production server writes a stray backslash before this answer.
endpoint('approvalUpload', async (call) => {
  const file = call.files.fileData
  if (!file?.type.startsWith('image/')) refuse('请选择图片')
  return `\\${JSON.stringify(ok({ imgUrl: await keepFile(file) }))}`
})

endpoint('delPicture', (call) => {
  dropFile(call.text('pictureAddr'))
  return ok()
})
