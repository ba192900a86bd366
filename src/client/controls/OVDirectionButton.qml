import QtQuick
import Orvanta

Item {
    width: 464
    height: 220
    DirectionArrow { objectName: "_leftTouchArea"; pressed: left.visible }
    DirectionArrow { objectName: "_rightTouchArea"; x: 244; pressed: right.visible; mirrored: true }
    Item { id: left; objectName: "_pressedLeft"; visible: false }
    Item { id: right; objectName: "_pressedRight"; visible: false }
}
