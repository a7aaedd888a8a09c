import { res } from '../../../res/index.ts'
import { storeRegistry } from '../../../store/registry.ts'

/** Hands the first of the files that the user chose or dropped to an editor, if it is a picture. */
export function importFile(files: FileList | null, take: (file: File) => unknown): void {
  const [file] = files ?? []
  if (file?.type.includes('image')) take(file)
  else if (file) storeRegistry.toastStore.setInfo(res.text.请勿添加图片以外的文件())
}
