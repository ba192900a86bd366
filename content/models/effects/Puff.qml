import QtQuick3D
import Orvanta

// A small cloud that dissolves at once.
Toy {
    Node {
        PuffSource { burst: 12; life: 0.55; size: 52; area: "26,26,16"; speed: "0,30,0"; spread: "150,130,40"; drag: 0.97; color: Look.dust }
    }
}
