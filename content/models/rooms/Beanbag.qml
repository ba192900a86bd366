import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// A beanbag, which is flatter while a runner sits on it.
Furniture {
    id: bag
    Part {
        scale: bag.isUsed ? Qt.vector3d(1.06, 0.84, 1.06) : Qt.vector3d(1, 1, 1)
        TurnedShape { profile: [[1, 64], [40, 62], [72, 46], [84, 24], [74, 4], [1, 0]]; color: Look.dozavi }
        BallShape { at: "0,70,-40"; size: "120,90,60"; color: Look.dozavi }
        BallShape { at: "0,62,6"; size: "24,10,24"; color: Look.gold; outlined: false }
    }
}
