import QtQuick
import Orvanta

SkinSlotUI { implicitHeight: 350 }
