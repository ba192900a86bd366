import QtQuick3D
import Orvanta

// The dust that a jump leaves on the ground.
Toy {
    Node {
        PuffSource { burst: 8; life: 0.4; size: 26; area: "22,4,16"; speed: "0,70,20"; spread: "90,60,50"; drag: 0.95; color: Look.dust }
    }
}
