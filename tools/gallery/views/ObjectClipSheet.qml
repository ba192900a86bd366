import QtQuick
import Orvanta

ScreenFrame {
    animated: false
    Rectangle { anchors.fill: parent; color: Look.panel }
    Grid {
        anchors.centerIn: parent
        columns: 4
        spacing: 10
        Repeater {
            model: 16
            ObjectClip {
                required property int index
                width: 400
                height: 250
                shows: ["takes ItemBox", "breaks BoxObstacle", "hurts DamageBlock", "hurts Thorns", "leaps Spring", "speeds BoostPad",
                    "carries MovingPlatform", "ends GoalArea"][Math.floor(index / 2)]
                Component.onCompleted: time = index % 2 ? 1.9 : 1.2
            }
        }
    }
}
