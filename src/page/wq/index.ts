import { positioned } from './box.tsx'
import { Button, ButtonELL, ColorBlock, Img } from './button.tsx'
import { CheckBox, DazzleColorCheckBox } from './checkBox.tsx'
import { ComboBox } from './comboBox.tsx'
import { ContextMenuView } from './contextMenu.tsx'
import { LightRange } from './lightRange.tsx'
import { NormalList, PageList } from './lists.tsx'
import { MacroButton } from './macroButton.tsx'
import { AddMacroContextMenu } from './macroMenus.tsx'
import { HelpBox, Progress, Rotate } from './notices.tsx'
import { RadioButton, SwitchButton } from './selection.tsx'
import { SpinBox } from './spinBox.tsx'
import { Text, Text_h1, TextEll } from './text.tsx'
import { TextArea, TextInput } from './textField.tsx'
import { ImgButton, KeyboardBlock, RedDot } from './tiles.tsx'
import { TreeView } from './treeView.tsx'
import { FlexView, FlexViewOver, Line, VerticalLine, View } from './view.tsx'
import './theme.css'

/** The widget kit: every widget in its positioned form. */
export const wq = {
  View: positioned(View),
  FlexView: positioned(FlexView),
  FlexViewOver: positioned(FlexViewOver),
  Line: positioned(Line),
  VerticalLine: positioned(VerticalLine),
  Text: positioned(Text),
  Text_h1: positioned(Text_h1),
  TextEll: positioned(TextEll),
  Img: positioned(Img),
  Button: positioned(Button),
  ButtonELL: positioned(ButtonELL),
  ColorBlock: positioned(ColorBlock),
  CheckBox: positioned(CheckBox),
  DazzleColorCheckBox: positioned(DazzleColorCheckBox),
  SpinBox: positioned(SpinBox),
  ComboBox: positioned(ComboBox),
  TextArea: positioned(TextArea),
  ContextMenuView: positioned(ContextMenuView),
  TextInput: positioned(TextInput),
  TreeView: positioned(TreeView),
  AddMacroContextMenu: positioned(AddMacroContextMenu),
  NormalList: positioned(NormalList),
  PageList: positioned(PageList),
  MacroButton: positioned(MacroButton),
  LightRange: positioned(LightRange),
  RadioButton: positioned(RadioButton),
  SwitchButton: positioned(SwitchButton),
  KeyboardBlock: positioned(KeyboardBlock),
  ImgButton: positioned(ImgButton),
  RedDot: positioned(RedDot),
  HelpBox: positioned(HelpBox),
  Progress: positioned(Progress),
  Rotate: positioned(Rotate),
}
