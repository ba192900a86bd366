import QtQuick3D
import Orvanta

// Sparks where a wire hits something.
Toy {
    Node {
        PuffSource { burst: 10; life: 0.35; size: 15; area: "8,4,8"; speed: "0,-90,20"; spread: "190,90,60"; drag: 0.94; color: Look.gold }
    }
}
