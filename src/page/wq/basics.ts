import { positioned } from './box.tsx'
import { Button, Img } from './button.tsx'
import { Rotate } from './notices.tsx'
import { Text, Text_h1 } from './text.tsx'
import { ImgButton } from './tiles.tsx'
import { VerticalLine, View } from './view.tsx'
import './theme.css'

/** The part of the kit that the first screens need; the rest comes with the pages. */
export const wq = {
  View: positioned(View),
  VerticalLine: positioned(VerticalLine),
  Text: positioned(Text),
  Text_h1: positioned(Text_h1),
  Img: positioned(Img),
  Button: positioned(Button),
  ImgButton: positioned(ImgButton),
  Rotate: positioned(Rotate),
}
