import QtQuick
import Orvanta

// A text field with a single line.
InputArea {
    id: field
    implicitWidth: 640
    implicitHeight: Look.touch
    opacity: interactable ? 1 : 0.4
    edited: input.activeFocus
    onFocusRequested: {
        input.forceActiveFocus()
        input.selectAll()  // typing replaces the current text
    }

    Rectangle {
        anchors.fill: parent
        radius: Look.radius
        color: Look.field
        border { color: Look.secondary; width: input.activeFocus ? 4 : 0 }
    }
    Label {
        anchors.fill: input
        text: field.hint
        fontSizeMode: Text.HorizontalFit
        color: Look.textFaint
        visible: !input.text && !input.preeditText
    }
    TextInput {
        id: input
        anchors.fill: parent
        anchors.leftMargin: Look.gap
        anchors.rightMargin: Look.gap
        clip: true
        enabled: field.interactable
        selectByMouse: true
        verticalAlignment: TextInput.AlignVCenter
        color: Look.text
        selectionColor: Look.secondary
        font.family: Look.font
        font.pixelSize: Look.body
        font.weight: Look.plain
        maximumLength: field.maxLength
        text: field.text
        onTextEdited: field.text = text
        onEditingFinished: field.end()
    }
}
