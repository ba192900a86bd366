import QtQuick
import Orvanta

MapCard { implicitHeight: 336 }
