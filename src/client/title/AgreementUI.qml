import QtQuick
import Orvanta

PopupFrame {
    title: Words.agreement_title

    component Condition: Row {
        property string text
        spacing: Look.gap
        Switch { objectName: "_preconditions"; anchors.verticalCenter: parent.verticalCenter }
        Label { width: 860; height: Look.touch; text: parent.text; wrapMode: Text.Wrap }
    }
    Condition { text: Words.agreement_terms }
    Condition { text: Words.agreement_privacy }
    Row {
        anchors.horizontalCenter: parent.horizontalCenter
        spacing: Look.gap
        PushButton { objectName: "_btnTerms"; text: Words.agreement_read }
        PushButton { objectName: "_btnAgree"; text: Words.agreement_agree; color: Look.primary }
    }
}
