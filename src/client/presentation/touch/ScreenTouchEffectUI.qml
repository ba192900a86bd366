import QtQuick
import Orvanta

ScreenFrame {
    id: screen
    property real age: 1  // of the spark, from 0 to 1
    z: 1

    Item {
        objectName: "_uiParticlePivot"
        Item {
            visible: screen.age < 1
            Rectangle {
                readonly property real size: 30 + 90 * screen.age
                x: -size / 2
                y: -size / 2
                width: size
                height: size
                radius: size / 2
                color: "transparent"
                border { color: Look.panel; width: 10 * (1 - screen.age) }
            }
            Repeater {
                model: 6
                Rectangle {
                    readonly property real distance: 30 + 60 * screen.age
                    x: distance * Math.cos(index * Math.PI / 3) - width / 2
                    y: distance * Math.sin(index * Math.PI / 3) - width / 2
                    width: 16 * (1 - screen.age)
                    height: width
                    radius: width / 2
                    color: Look.gold
                }
            }
        }
    }
    NumberAnimation { objectName: "UiParticle"; target: screen; property: "age"; from: 0; to: 1; duration: 350; easing.type: Easing.OutCubic }
}
