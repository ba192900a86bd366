import QtQuick
import Orvanta

ClosablePopup {
    closeName: "_btnBack"
    title: Words.setting_title

    component Line: Item {
        property string text
        default property alias content: holder.data
        width: 1000
        height: Look.touch
        Label { height: parent.height; text: parent.text }
        Item {
            id: holder
            anchors { right: parent.right; verticalCenter: parent.verticalCenter }
            width: childrenRect.width
            height: childrenRect.height
        }
    }
    component Choice: ToggleSet {
        id: choice
        default property alias tabs: row.data
        width: row.width
        height: row.height
        Row { id: row; spacing: Look.gap / 3 }
    }
    component ChoiceTab: Tab { property string key; implicitHeight: 80 }

    Row {
        spacing: 2 * Look.margin
        Column {
            id: options
            spacing: 14
            Line { text: Words.setting_volume; SlideBar { objectName: "_sliderGlobalVolume"; to: 100; preferred: true } }
            Line { text: Words.setting_music; SlideBar { objectName: "_sliderMusicVolume"; to: 100 } }
            Line { text: Words.setting_sound; SlideBar { objectName: "_sliderSoundVolume"; to: 100 } }
            Line {
                text: Words.setting_language
                Choice {
                    id: language
                    ChoiceTab { objectName: "_tglLocale"; key: "EN_US"; group: language; text: "English" }
                    ChoiceTab { objectName: "_tglLocale"; key: "KO_KR"; group: language; text: "한국어" }
                }
            }
            Line {
                text: Words.setting_screen
                Choice {
                    id: mode
                    ChoiceTab { objectName: "_tglScreenMode"; key: "FullScreen"; group: mode; text: Words.setting_full_screen }
                    ChoiceTab { objectName: "_tglScreenMode"; key: "Windowed"; group: mode; text: Words.setting_windowed }
                }
            }
            Line {
                text: Words.setting_quality
                Choice {
                    id: quality
                    ChoiceTab { objectName: "_tglGraphic"; key: "Low"; group: quality; text: Words.setting_fast }
                    ChoiceTab { objectName: "_tglGraphic"; key: "Medium"; group: quality; text: Words.setting_balanced }
                    ChoiceTab { objectName: "_tglGraphic"; key: "High"; group: quality; text: Words.setting_beautiful }
                    ChoiceTab { objectName: "_tglGraphic"; key: "Ultra"; group: quality; text: Words.setting_finest }
                }
            }
            Line { objectName: "_touchControls"; text: Words.setting_controls; PushButton { objectName: "_btnControls"; text: Words.setting_change; implicitHeight: 80 } }
        }
        Rectangle { width: 4; height: Math.max(options.height, account.height); radius: 2; color: Look.field }
        Column {
            id: account
            spacing: 14
            Label { objectName: "_textNickname"; width: 480; height: Look.touch; horizontalAlignment: Text.AlignHCenter; font { pixelSize: Look.title; weight: Look.heavy } }
            PushButton { objectName: "_btnChangeNickname"; text: Words.setting_rename; width: 480 }
            ButtonArea {
                objectName: "_btnUUID"
                width: 480
                height: 70
                Label { width: 480; height: 35; horizontalAlignment: Text.AlignHCenter; text: Words.setting_id; color: Look.textFaint; font.pixelSize: Look.small }
                Label { objectName: "_textUUID"; y: 35; width: 480; height: 35; horizontalAlignment: Text.AlignHCenter; elide: Text.ElideMiddle; color: Look.textFaint; font.pixelSize: Look.small }
            }
            PushButton {
                objectName: "_btnRegions"
                width: 480
                Label { objectName: "_textRegion"; anchors.centerIn: parent; color: Look.textOnColor; font.weight: Look.heavy }
            }
            PushButton {
                id: google
                objectName: "_btnConnectGoogle"
                width: 480
                opacity: 1  // not faded when disabled: it then shows the linked account
                color: interactable ? Look.secondary : Look.field
                Label { objectName: "_txtConnectGoogleBtn"; anchors.centerIn: parent; width: Math.min(implicitWidth, 440); elide: Text.ElideMiddle; color: google.interactable ? Look.textOnColor : Look.text; font.weight: Look.heavy }
            }
            Row {
                spacing: 14
                PushButton { objectName: "_btnSignOut"; text: Words.setting_sign_out; width: 233 }
                PushButton { objectName: "_btnExitGame"; text: Words.ingame_setting_quitgame; width: 233 }
            }
            PushButton { objectName: "_btnDeleteAccount"; text: Words.setting_delete_account; width: 480; color: Look.bad }
            Row {  // links to web pages
                anchors.horizontalCenter: parent.horizontalCenter
                spacing: 12
                component Link: ButtonArea {
                    id: link
                    property string text
                    width: label.implicitWidth + 24
                    height: 60
                    Label { id: label; anchors.centerIn: parent; text: link.text; color: Look.secondary; font { pixelSize: Look.small; weight: Look.heavy; underline: true } }
                }
                Link { objectName: "_btnPolicy"; text: Words.setting_policy }
                Link { objectName: "_btnSupport"; text: Words.setting_support }
                Link { objectName: "_btnSurvey"; text: Words.setting_survey }
            }
        }
    }
}
