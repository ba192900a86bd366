import QtQuick
import Orvanta

ShopSubSlotUI {
    Mark { objectName: "_label"; x: 8; y: 8; color: Look.bad; textColor: Look.textOnColor }
}
