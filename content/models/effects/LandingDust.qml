import QtQuick3D
import Orvanta

// A ring of dust where a runner lands.
Toy {
    Node {
        PuffSource { burst: 7; life: 0.5; size: 34; area: "16,4,16"; speed: "190,50,30"; spread: "90,40,60"; drag: 0.97; color: Look.dust }
        PuffSource { burst: 7; life: 0.5; size: 34; area: "16,4,16"; speed: "-190,50,30"; spread: "90,40,60"; drag: 0.97; color: Look.dust }
    }
}
