import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

Toy {
    id: rug
    Part {
        outlined: false
        TurnedShape { profile: [[1, 4], [148, 4], [150, 1]]; color: Qt.lighter(Look.doze, 1.1) }
        TurnedShape { profile: [[1, 7], [110, 7], [111, 5]]; color: Look.panel }
        TurnedShape { profile: [[1, 10], [70, 10], [71, 8]]; color: Look.doze }
    }
}
