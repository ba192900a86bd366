import QtQuick3D
import Orvanta

// Sparks where a laser hits something.
Toy {
    id: spark

    Part {
        scale: Qt.vector3d(1, 1, 1).times(1 + 0.3 * Math.sin(spark.age * 40))
        BallShape { size: "44,44,30"; color: "#ffd9a0"; glow: 1; outlined: false }
    }
    Node {
        PuffSource { rate: 50; life: 0.3; size: 12; spread: "200,200,60"; weight: 200; color: Look.gold; glow: 1 }
    }
}
