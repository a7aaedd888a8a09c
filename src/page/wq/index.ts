import { positioned, positionedPopUp } from './box.tsx'
import { Button, ButtonELL, ColorBlock, Img, RouterLink } from './button.tsx'
import { CheckBox, CheckBox2, DazzleColorCheckBox } from './checkBox.tsx'
import { ComboBox, ComboBoxSelect } from './comboBox.tsx'
import { ContextMenuView } from './contextMenu.tsx'
import { LightRange } from './lightRange.tsx'
import { List } from './list.tsx'
import { NormalList, PageList } from './lists.tsx'
import { MacroButton } from './macroButton.tsx'
import { AddMacroContextMenu, MacroContextMenu } from './macroMenus.tsx'
import { HelpBox, HelpBox2, Progress, Rotate } from './notices.tsx'
import { RadioButton, SwitchButton } from './selection.tsx'
import { Slider, UserSlide } from './slider.tsx'
import { SpinBox } from './spinBox.tsx'
import { Text, Text_h1, TextEll, TextWarn } from './text.tsx'
import { TextArea, TextInput, TextSetInput } from './textField.tsx'
import { ColorWheel, ImgButton, KeyboardBlock, RedDot, Triangles, UserView } from './tiles.tsx'
import { TreeView } from './treeView.tsx'
import { FlexColorView, FlexView, FlexView2, FlexViewOver, Line, Ul, VerticalLine, View, View2 } from './view.tsx'

/** The widget kit: every widget in its positioned form. */
export const wq = {
  View: positioned(View),
  List: positioned(List),
  FlexView: positioned(FlexView),
  FlexColorView: positioned(FlexColorView),
  FlexView2: positioned(FlexView2),
  FlexViewOver: positioned(FlexViewOver),
  Line: positioned(Line),
  Ul: positioned(Ul),
  VerticalLine: positioned(VerticalLine),
  TextWarn: positioned(TextWarn),
  Text: positioned(Text),
  Text_h1: positioned(Text_h1),
  TextEll: positioned(TextEll),
  RouterLink: positioned(RouterLink),
  Img: positioned(Img),
  Button: positioned(Button),
  ButtonELL: positioned(ButtonELL),
  ColorBlock: positioned(ColorBlock),
  CheckBox: positioned(CheckBox),
  CheckBox2: positioned(CheckBox2),
  DazzleColorCheckBox: positioned(DazzleColorCheckBox),
  Slider: positioned(Slider),
  UserSlide: positioned(UserSlide),
  SpinBox: positioned(SpinBox),
  ComboBox: positioned(ComboBox),
  ComboBoxSelect: positioned(ComboBoxSelect),
  TextArea: positioned(TextArea),
  ContextMenuView: positioned(ContextMenuView),
  TextInput: positioned(TextInput),
  TextSetInput: positioned(TextSetInput),
  TreeView: positioned(TreeView),
  MacroContextMenu: positioned(MacroContextMenu),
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
  Triangles: positioned(Triangles),
  ColorWheel: positioned(ColorWheel),
  UserView: positioned(UserView),
  HelpBox: positioned(HelpBox),
  HelpBox2: positioned(HelpBox2),
  Progress: positioned(Progress),
  Rotate: positioned(Rotate),
}

export const wq2 = { View2: positionedPopUp(View2) }
