import QtQuick
import Orvanta

// A tile with the product's picture on a coloured background, its name and its price.
Item {
    id: tile
    property int rarity: 0  // set by the C++ class
    property bool tall: false  // twice as high as other tiles
    property color tint: rarity > 0 ? Look.rarities[Math.min(rarity, 5) - 1] : Look.secondary
    readonly property bool isSoldOut: soldOut.visible
    readonly property bool isFree: free.visible
    property bool showsIcon: true
    default property alias content: window.data

    width: tall ? 330 : 270
    height: tall ? 2 * 306 + Look.gap : 306

    ButtonArea {
        id: button
        objectName: "_slotButton"
        preferred: true
        anchors.fill: parent
        scale: hovered && !pressed ? 1.03 : 1
        Behavior on scale { NumberAnimation { duration: Look.instant; easing.type: Easing.OutBack } }

        Block {
            anchors.fill: parent
            color: Look.panel
            pressed: button.pressed

            Rectangle {
                id: window
                x: 10
                y: 10
                width: parent.width - 20
                height: tile.height - 146
                radius: Look.radius - 8
                gradient: Gradient {
                    GradientStop { position: 0; color: Qt.lighter(tile.tint, 1.5) }
                    GradientStop { position: 1; color: tile.tint }
                }
                opacity: tile.isSoldOut ? 0.35 : 1
                clip: tile.tall
                Picture {
                    objectName: "_icon"
                    // Pictures of runners have wide empty margins, which are cut off.
                    anchors { fill: parent; margins: tile.tall ? -40 : 8; topMargin: tile.tall ? -40 : ends.visible ? 34 : 8 }
                    opacity: tile.showsIcon ? 1 : 0
                }
                BigLabel {
                    objectName: "_amountText"
                    anchors { right: parent.right; bottom: parent.bottom; rightMargin: 12 }
                    visible: tile.showsIcon
                    size: 40
                }
            }
            Label {
                objectName: "_nameText"
                anchors { top: window.bottom; horizontalCenter: parent.horizontalCenter }
                width: parent.width - 24
                height: 56
                horizontalAlignment: Text.AlignHCenter
                fontSizeMode: Text.HorizontalFit
                minimumPixelSize: 18
                font { pixelSize: 28; weight: Look.heavy }
            }
            Rectangle {
                anchors { bottom: parent.bottom; bottomMargin: 12; horizontalCenter: parent.horizontalCenter }
                width: parent.width - 24
                height: 58
                radius: 18
                color: tile.isFree ? Look.good : Look.field
                Row {
                    anchors.centerIn: parent
                    spacing: 10
                    opacity: tile.isSoldOut ? 0.4 : 1
                    Picture { objectName: "_currencyImage"; width: 46; height: 46 }
                    Label {
                        objectName: "_originalPriceText"
                        height: 46
                        visible: text !== ""
                        color: Look.textFaint
                        font { pixelSize: Look.small; strikeout: true }
                    }
                    Label {
                        objectName: "_priceText"
                        height: 46
                        color: tile.isFree ? Look.textOnColor : Look.text
                        font { pixelSize: 36; weight: Look.heavy }
                    }
                }
            }
        }
        Label {
            objectName: "_limitText"
            x: 22
            y: 20
            color: Look.textOnColor
            style: Text.Outline
            styleColor: Look.ink
            font { pixelSize: 24; weight: Look.heavy }
        }
        Rectangle {
            id: ends
            objectName: "_expirationLabel"
            x: 18
            y: 18
            width: time.width + 28
            height: 40
            radius: 20
            color: Qt.alpha(Look.ink, 0.8)
            Label {
                id: time
                objectName: "_expirationText"
                anchors.centerIn: parent
                color: Look.textOnColor
                font { pixelSize: 22; weight: Look.heavy }
            }
        }
        Rectangle {
            objectName: "_saleLabel"
            x: parent.width - width + 12
            y: -12
            width: 104
            height: 58
            radius: 18
            rotation: 8
            color: Look.bad
            Label {
                objectName: "_salePerText"
                anchors.centerIn: parent
                color: Look.textOnColor
                font { pixelSize: 32; weight: Look.heavy }
            }
        }
        Picture {
            id: soldOut
            objectName: "_soldOutLayer"
            anchors.horizontalCenter: parent.horizontalCenter
            y: 10 + (window.height - height) / 2
            width: 120
            height: 120
            source: Qt.resolvedUrl("../tasks/done.svg")
        }
        Picture {
            objectName: "_lockedLayer"
            anchors.horizontalCenter: parent.horizontalCenter
            y: 10 + (window.height - height) / 2
            width: 90
            height: 90
            source: Qt.resolvedUrl("../stages/icons/lock.svg")
        }
        NewMark { id: free; objectName: "_freeLayer"; anchors { right: parent.right; top: parent.top; margins: 6 } }
    }
}
