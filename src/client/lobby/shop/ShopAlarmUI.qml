import QtQuick
import Orvanta

Item {
    width: 44
    height: 44
    NewMark { objectName: "_mark"; visible: false }
}
