import QtQuick
import Orvanta

Row {
    id: preview
    property real rarity: 1  // set by the C++ class
    property bool asksBeforePurchase: false
    readonly property color tint: Look.rarities[preview.rarity - 1]

    spacing: 2 * Look.margin
    // The runner, on a background in the colour of the skin's rarity.
    Item {
        width: 620
        height: 700
        Rectangle {
            anchors.fill: parent
            radius: Look.radius
            gradient: Gradient {
                GradientStop { position: 0; color: Qt.lighter(preview.tint, 1.45) }
                GradientStop { position: 1; color: preview.tint }
            }
        }
        Rectangle {  // the disc on which the runner stands
            anchors { horizontalCenter: parent.horizontalCenter; verticalCenter: parent.bottom; verticalCenterOffset: -70 }
            width: 420
            height: 420
            radius: 210
            color: Qt.darker(preview.tint, 1.2)
            transform: Scale { origin.y: 210; yScale: 0.24 }
        }
        SkinPreviewRotator {
            objectName: "_previewRotator"
            anchors { fill: parent; bottomMargin: 40 }
            model.heightInCells: 2.7
        }
        Picture {
            objectName: "_runnerImage"
            anchors { fill: parent; margins: Look.gap }
            visible: false
        }
        PictureToggle { objectName: "_toggleSkinImage"; anchors { left: parent.left; bottom: parent.bottom; margins: Look.gap } }
    }
    Item {
        width: 560
        height: 700
        Column {
            y: Look.touch
            width: parent.width
            spacing: Look.gap
            Label { objectName: "_textHeroName"; color: Look.textFaint; font.weight: Look.heavy }
            Label {
                objectName: "_textTitle"
                width: parent.width
                wrapMode: Text.Wrap
                font { pixelSize: 68; weight: Look.heavy }
            }
            Rectangle {
                width: tier.implicitWidth + 48
                height: 56
                radius: 28
                color: preview.tint
                Label {
                    id: tier
                    objectName: "_textSkinTier"
                    anchors.centerIn: parent
                    color: Look.textOnColor
                    font { pixelSize: Look.small; weight: Look.heavy }
                }
            }
            Label { objectName: "_textDesc"; width: parent.width; wrapMode: Text.Wrap }
            Label { objectName: "_textUnlockLevel"; visible: text !== ""; color: Look.secondary; font.weight: Look.heavy }
        }
        Rectangle {
            objectName: "_inpurchasableLayer"
            anchors { bottom: buy.top; bottomMargin: Look.gap }
            width: parent.width
            height: 68
            radius: 34
            color: Look.field
            Label {
                objectName: "_textLacking"
                anchors.centerIn: parent
                color: Look.bad
                font { pixelSize: Look.small; weight: Look.heavy }
            }
        }
        ButtonArea {
            id: buy
            objectName: "_btnBuy"
            preferred: true
            anchors.bottom: parent.bottom
            width: parent.width
            height: 120
            Block {
                anchors.fill: parent
                color: buy.hovered ? Qt.lighter(Look.primary, 1.08) : Look.primary
                pressed: buy.pressed
                Row {
                    anchors.centerIn: parent
                    spacing: 14
                    Picture { objectName: "_currencyIcon"; width: 66; height: 66 }
                    Label { objectName: "_priceText"; height: 66; color: Look.textOnColor; font { pixelSize: 46; weight: Look.heavy } }
                }
            }
        }
        PushButton {
            objectName: "_btnWear"
            preferred: true
            anchors.bottom: parent.bottom
            width: parent.width
            height: 120
            text: Words.skin_preview_wear
            color: Look.good
            visible: false
        }
        Rectangle {
            objectName: "_wornLabel"
            anchors.bottom: parent.bottom
            width: parent.width
            height: 110
            radius: Look.radius
            color: Look.field
            visible: false
            Label { anchors.centerIn: parent; text: Words.skin_preview_owned; color: Look.good; font { pixelSize: 46; weight: Look.heavy } }
        }
    }
}
