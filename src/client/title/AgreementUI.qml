import QtQuick
import Orvanta

PopupFrame {
    title: Words.agreement_title

    component Condition: Row {
        property string text
        property alias readName: read.objectName
        spacing: Look.gap
        Switch { objectName: "_preconditions"; anchors.verticalCenter: parent.verticalCenter }
        Label { width: 860; height: Look.touch; text: parent.text; wrapMode: Text.Wrap }
        PushButton { id: read; text: Words.agreement_read; width: 220 }
    }
    Condition { text: Words.agreement_terms; readName: "_btnTerms" }
    Condition { text: Words.agreement_privacy; readName: "_btnPolicy" }
    PushButton {
        objectName: "_btnAgree"
        anchors.horizontalCenter: parent.horizontalCenter
        text: Words.agreement_agree
        color: Look.primary
    }
}
