import QtQuick
import Orvanta

Item {
    property point pivot: Qt.point(0.5, 0.5)
    width: 108
    height: 24
    HealthBar { id: bar; objectName: "_hpBar"; anchors.fill: parent }
    Label {
        objectName: "_textIndicator"
        anchors.centerIn: parent
        visible: bar.own
        color: Look.textOnColor
        font { pixelSize: 18; weight: Look.heavy }
    }
}
