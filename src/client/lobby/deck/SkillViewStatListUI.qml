import QtQuick
import Orvanta

Column {
    Repeater {
        model: 6
        SkillViewStatUI { objectName: "_slotUIList" }
    }
}
