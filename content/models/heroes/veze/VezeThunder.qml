import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// Veze's skin "Thundercloud", with lightning for spikes.
Veze {
    id: thunder

    readonly property real flash: Math.max(0, Math.sin(age * 2.3) * Math.sin(age * 17))

    shoe: "#4a4f9a"

    component Fluff: TuftShape { reach: 24; color: "#7b84d6"; twin: true }
    component Bolt: PlateShape {
        property real angle
        at: Qt.vector3d(-36 * Math.sin(angle * Math.PI / 180), 36 * Math.cos(angle * Math.PI / 180), 0)
        turn: Qt.vector3d(0, 0, angle)
        size: "0,0,15"; smooth: false; round: 2
        outline: [[-13,-4],[13,-4],[9,20],[22,20],[-6,70],[0,34],[-16,34]]
        color: "#ffe23f"; glow: 0.9
    }

    component SideBolt: Bolt {  // a bolt that is visible from the front
        at: Qt.vector3d(-10, 36 * Math.cos(angle * Math.PI / 180), 36 * Math.sin(angle * Math.PI / 180))
        turn: Qt.vector3d(0, 90, angle)
        twin: true
    }

    spikes: Part {
        BallShape { size: "78,74,84"; color: "#7b84d6" }
        Fluff { at: "-30,24,16" }
        Fluff { at: "4,34,16"; color: "#98a0ea" }
        Fluff { at: "-38,-8,18"; color: "#98a0ea" }
        Fluff { at: "-20,-28,20" }
        Part {
            scale: Qt.vector3d(1, 1, 1).times(1 + 0.16 * thunder.flash)
            Bolt { angle: -12 }
            Bolt { angle: 28 }
            Bolt { angle: 68 }
            Bolt { angle: 108 }
            Bolt { angle: 146 }
            SideBolt { angle: 58 }
        }
        PuffSource { rate: 8; life: 0.3; size: 9; area: "60,60,40"; spread: "160,160,30"; color: "#fff6a8"; glow: 1 }
    }
}
