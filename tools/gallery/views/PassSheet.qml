import QtQuick
import Orvanta

ScreenFrame {}
