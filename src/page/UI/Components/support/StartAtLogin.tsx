import { useEffect, useState } from 'react'
import { desktop } from '../../../desktop.ts'
import { res } from '../../../res/index.ts'
import { wq } from '../../../wq/index.ts'
import { isSaved } from './isSaved.ts'

/** Whether the application starts with the system. */
export function StartAtLogin() {
  const [on, setOn] = useState(false)
  useEffect(() => {
    void desktop().window.getStartAtLogin().then(setOn)
  }, [])
  const toggle = async () => {
    if (await isSaved(desktop().window.setStartAtLogin(!on))) setOn(!on)
  }
  return <wq.SwitchButton relative w={40} h={20} label={res.text.开机自启()} skey={on} clickHandle={toggle} />
}
