import { currentLanguage } from '../../../res/string/language.ts'

const ENGLISH = `An account keeps your profiles and macros on the maker's server, so that you can use them on another computer and share them.

What is stored: your e-mail address, user name and gender, the profiles and macros that you upload, the models of the devices that you connect, and what you share with its description.

What you share can be seen, downloaded and used by every user of this application. Share only what is your own, and nothing unlawful or offensive; such content is removed.

You are responsible for keeping your password to yourself. You can log out at any time. This computer then hides your profiles and macros until you log in again. If the selected device uses one of these profiles, it is given one that belongs to nobody, whose keys are written to it.

The service is offered as it is, without a promise that it is always available or that nothing is ever lost. Keep a copy of what matters to you.`

const CHINESE = `账户会将您的配置和宏保存在厂商的服务器上，以便您在其他电脑上使用或与他人分享。

保存的内容包括：您的邮箱、用户名和性别，您上传的配置和宏，您连接过的设备型号，以及您分享的内容及其描述。

您分享的内容可被本软件的所有用户查看、下载和使用。请只分享您自己的内容，不得包含违法或冒犯性的内容；此类内容将被删除。

请妥善保管您的密码。您可以随时退出登录。退出后，本机会隐藏您的配置和宏，直到您再次登录。如果所选设备正在使用其中的配置，则会改用一个不属于任何人的配置，并将其按键写入设备。

本服务按现状提供，不保证始终可用或数据永不丢失。请自行备份重要内容。`

export const terms = (): string => (currentLanguage() === '中文简体' ? CHINESE : ENGLISH)
