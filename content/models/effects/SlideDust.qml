import QtQuick3D
import Orvanta

// Dust from the heels of a runner who slides down a slope.
Toy {
    Node {
        PuffSource { burst: 5; life: 0.4; size: 26; area: "16,4,16"; speed: "0,110,10"; spread: "90,50,30"; drag: 0.95; color: Look.dust }
        PuffSource { burst: 3; life: 0.3; size: 11; speed: "0,140,10"; spread: "200,80,30"; weight: 400; color: Look.gold; glow: 1 }
    }
}
