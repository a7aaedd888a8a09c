import { wq as basics } from './basics.ts'
import { positioned } from './box.tsx'
import { ButtonELL, ColorBlock } from './button.tsx'
import { CheckBox, DazzleColorCheckBox } from './checkBox.tsx'
import { ComboBox } from './comboBox.tsx'
import { ContextMenuView } from './contextMenu.tsx'
import { LightRange } from './lightRange.tsx'
import { NormalList, PageList } from './lists.tsx'
import { MacroButton } from './macroButton.tsx'
import { AddMacroContextMenu } from './macroMenus.tsx'
import { HelpBox, Progress } from './notices.tsx'
import { RadioButton, SwitchButton } from './selection.tsx'
import { SpinBox } from './spinBox.tsx'
import { TextEll } from './text.tsx'
import { TextArea, TextInput } from './textField.tsx'
import { KeyboardBlock, RedDot } from './tiles.tsx'
import { TreeView } from './treeView.tsx'
import { FlexView, FlexViewOver, Line } from './view.tsx'

/** The widget kit: every widget in its positioned form. */
export const wq = {
  ...basics,
  FlexView: positioned(FlexView),
  FlexViewOver: positioned(FlexViewOver),
  Line: positioned(Line),
  TextEll: positioned(TextEll),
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
  RedDot: positioned(RedDot),
  HelpBox: positioned(HelpBox),
  Progress: positioned(Progress),
}
