import QtQuick
import Orvanta

// The round face of an ability's button. A gauge fills it from below until the ability can be used; see
// AbilityUI.
Item {
    id: face
    property color color
    property url picture
    property bool pressed: false
    property bool shines: false  // shows a turning light while the ability can be used
    // 1 while another press continues the combo; the gauge then shows the time that is left for it
    property real continuesCombo: 0
    readonly property color paint: continuesCombo ? Look.primary : color
    readonly property bool ready: gauge.fill >= 1

    Rectangle {  // the outline
        anchors { fill: parent; margins: -0.04 * face.width }
        radius: width / 2
        color: Look.ink
    }
    Block {
        anchors.fill: parent
        radius: height / 2
        depth: height * 0.06
        color: face.ready ? face.color : Qt.darker(face.paint, 1.9)
        pressed: face.pressed

        Item {
            id: gauge
            objectName: "_gauge"
            property real fill: 1
            anchors.bottom: parent.bottom
            width: parent.width
            height: parent.height * fill
            clip: true
            opacity: face.ready ? 0 : 1
            Rectangle {
                anchors.bottom: parent.bottom
                width: gauge.parent.width
                height: gauge.parent.height
                radius: face.height / 2
                color: face.paint
            }
            Item {  // lights up at the surface of the gauge when it rises
                id: tip
                width: gauge.parent.width
                height: face.height * 0.12
                clip: true
                opacity: 0
                Rectangle {
                    y: gauge.height - height
                    width: gauge.parent.width
                    height: gauge.parent.height
                    radius: face.height / 2
                    color: Look.panel
                }
            }
        }
        Picture {
            id: shine
            anchors.fill: parent
            visible: face.shines && face.ready
            source: Qt.resolvedUrl("../icons/shine.svg")
            RotationAnimation on rotation { running: shine.visible; from: 0; to: 360; duration: 4000; loops: Animation.Infinite }
        }
        Picture {
            objectName: "_glow"
            visible: false
            anchors.centerIn: parent
            width: face.width * 0.8
            height: width
        }
        Picture {
            objectName: "_icon"
            anchors.centerIn: parent
            width: face.width * 0.6
            height: width
            source: face.picture
        }
        Picture { objectName: "_frame"; visible: false; anchors.fill: parent }
        Label {
            objectName: "_charge"
            visible: false
            anchors.centerIn: parent
            color: Look.textOnColor
            font { pixelSize: face.height * 0.34; weight: Look.heavy }
        }
    }
    Rectangle {
        objectName: "_badge"
        visible: false
        anchors { right: parent.right; top: parent.top }
        width: face.width * 0.36
        height: width
        radius: width / 2
        color: Look.panel
        Label {
            objectName: "_count"
            anchors.centerIn: parent
            font { pixelSize: parent.height * 0.72; weight: Look.heavy }
        }
    }
    Picture {
        objectName: "_disabledIcon"
        visible: false
        anchors.centerIn: parent
        width: face.width * 1.08
        height: width
        source: Qt.resolvedUrl("../buttons/icons/silenced.svg")
    }
    SequentialAnimation {
        objectName: "Gained"
        NumberAnimation { target: tip; property: "opacity"; to: 1; duration: Look.screen }
        NumberAnimation { target: tip; property: "opacity"; to: 0; duration: Look.screen }
    }
    SequentialAnimation {
        objectName: "Ready"
        NumberAnimation { target: face; property: "scale"; to: 1.2; duration: Look.instant; easing.type: Easing.OutQuad }
        NumberAnimation { target: face; property: "scale"; to: 1; duration: 2 * Look.screen; easing.type: Easing.OutElastic }
    }
}
