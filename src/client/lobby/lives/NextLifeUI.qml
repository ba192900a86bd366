import QtQuick
import Orvanta

Label { color: Look.textFaint }
