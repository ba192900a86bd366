import QtQuick
import QtQuick3D
import Orvanta

// A runner uses an item, over and over. What it shows is how the item comes, which is one of the `ways`, and its model:
// "thrown Bola".
Item {
    id: scene
    property string shows
    property string runner
    property bool playing: false

    // at: its place, in cells from him          meets: seconds until it meets a rival; without it, he runs alone
    // flies: to the rival                       does: what the runner does with it, and how high that takes him
    // lasts: seconds that it stays then
    readonly property var ways: ({
        thrown: { at: [0.8, 1], meets: 0.6, flies: true },
        aimed: { at: [3.1, 0.9], meets: 1.5 },
        strikes: { at: [0, 1], meets: 2, lasts: 0.3 },
        swung: { at: [1.6, 1], meets: 0.15, lasts: 0.3, apart: 2 },
        spreads: { at: [0, 1], meets: 0.3, lasts: 0.5 },
        covers: { at: [1.9, 1.9], meets: 9, size: 0.36 },
        guards: { at: [0, 0.9], attacked: true },
        speeds: { at: [0, 0], speed: 2.4 },
        jumps: { at: [0, 0.3], does: "Jump", high: 0.9, seconds: 1.1, stays: true },
        glides: { at: [0, 0], does: "Fall", high: 1.1, seconds: 2.4 },
        holds: { at: [0, 2] },
        hides: {},
        heals: { does: "Win", seconds: 1.2 },
        rises: { does: "Win", seconds: 1.4, falls: true },
        climbs: { does: "WallSlide", high: 0.9, seconds: 2.6, wall: true }
    })
    readonly property string item: shows.split(" ")[1] ?? ""
    readonly property var how: shows ? ways[shows.split(" ")[0]] : ({})

    readonly property real length: 3.4               // seconds
    property real time: 0
    readonly property real since: time - 0.7         // he used it
    readonly property bool isUsed: since >= 0 && time < length - 0.3
    readonly property bool isMet: how.meets < since
    readonly property bool isRunning: !how.wall && !(how.falls && since < 0)

    property real age: 0
    property real ran: 0                             // cells
    readonly property real cell: height / 3.8        // in points
    readonly property real apart: how.apart ?? 3.1   // from him to the rival

    onShowsChanged: time = 0
    FrameAnimation {
        running: scene.playing && scene.visible
        onTriggered: {
            scene.age += frameTime
            scene.time = (scene.time + frameTime) % scene.length
            if (scene.isRunning) scene.ran += frameTime * 7 * (scene.since > 0 && scene.since < 1.5 ? scene.how.speed ?? 1 : 1)
        }
    }

    // ------------------------------------------------------------------------------------------ where he runs
    Item {
        anchors.fill: parent
        clip: true
        Rectangle {
            anchors.fill: parent
            gradient: Gradient {
                GradientStop { position: 0; color: "#6cc4f5" }
                GradientStop { position: 0.8; color: "#dff5ff" }
            }
        }
        component Passing: Item {  // again and again, the slower the farther away
            required property int index
            property real every       // cells
            property real slowness: 1
            x: ((index * every - scene.ran / slowness % every) - every / 2) * scene.cell
        }
        Repeater {
            model: 6
            Passing {
                every: 2.6
                slowness: 5
                Rectangle { y: scene.height - 1.9 * scene.cell; width: 3.4 * scene.cell; height: width; radius: width / 2; color: "#a8e0b8" }
            }
        }
        Rectangle { y: scene.height - 0.62 * scene.cell; width: parent.width; height: scene.cell; color: "#62c46f" }
        Repeater {
            model: 10
            Passing {
                every: 1.6
                Rectangle { y: scene.height - 0.5 * scene.cell; width: 0.8 * scene.cell; height: 0.12 * scene.cell; radius: height / 2; color: "#8fe08a" }
            }
        }
        Rectangle {
            visible: scene.how.wall ?? false
            x: scene.width / 2 + 0.5 * scene.cell
            width: 1.4 * scene.cell
            height: scene.height - 0.62 * scene.cell
            color: Look.gold
        }
    }

    // ------------------------------------------------------------------------------------------------ who runs
    component Actor: Node {
        id: actor
        property string asset
        property string does: "Run"
        property real since: scene.age      // it began
        property real seconds: 0.55         // that it takes
        property alias model: loader.item
        eulerRotation.y: -90                // to the right
        Loader3D { id: loader; source: ModelFiles.find(actor.asset) }
        Binding { target: loader.item; property: "age"; value: scene.age }
        Binding { target: loader.item; property: "act"; value: ModelFiles.act(actor.does, actor.since / actor.seconds) }
        Binding { target: loader.item; property: "ground"; value: actor.y / 100 }
    }
    component Thing: Node {  // an effect, which begins when it is seen
        id: thing
        property string asset
        property real since
        property alias model: loader.item
        visible: since >= 0
        Loader3D { id: loader; source: thing.visible ? ModelFiles.find(thing.asset) : "" }
        Binding { target: loader.item; property: "age"; value: Math.max(thing.since, 0) }
    }

    View3D {
        anchors.fill: parent
        enabled: false  // touches go to what it stands in
        renderMode: View3D.Offscreen
        environment: SceneEnvironment {
            backgroundMode: SceneEnvironment.Transparent
            antialiasingMode: Surroundings.fine ? SceneEnvironment.MSAA : SceneEnvironment.NoAA
            antialiasingQuality: SceneEnvironment.High
        }
        PerspectiveCamera {
            position: Qt.vector3d(0, 140, 190 / Math.tan(fieldOfView * Math.PI / 360))  // the ground is half a cell above its edge
            fieldOfView: 24
            clipNear: 20
        }
        Node {  // he, in the middle if he is alone
            id: place
            x: scene.how.meets ? -scene.apart * 50 : 0
            Actor {
                id: user
                readonly property bool isAtIt: scene.isUsed && scene.how.does !== undefined && scene.since < scene.how.seconds
                readonly property real share: isAtIt ? scene.since / scene.how.seconds : 0
                asset: scene.runner
                does: isAtIt ? scene.how.does : scene.how.falls && scene.since < 0 ? "Dead"
                    : scene.how.wall ? "WallSlide" : scene.isUsed && scene.since < 0.35 ? "Skill1" : "Run"
                since: isAtIt ? scene.since : does === "Dead" ? scene.time : does === "Skill1" ? scene.since : scene.age
                seconds: isAtIt ? scene.how.seconds : does === "Run" ? 0.55 : 0.7
                y: (scene.how.high ?? 0) * 400 * share * (1 - share)
                Binding { target: user.model; property: "_Stealth"; value: scene.isUsed && scene.shows === "hides" ? 1 : 0 }
                Binding { target: user.model; property: "_GetLifeOrb"; value: scene.isUsed && scene.shows === "heals" && scene.since < 0.5 ? 1 : 0 }
            }
            Thing {
                id: item
                readonly property var at: scene.how.at ?? [0, 0]
                readonly property real flown: scene.how.flies ? Math.max(scene.since, 0) / scene.how.meets : 0
                asset: scene.item
                since: scene.isUsed && !(scene.since > scene.how.meets + (scene.how.lasts ?? 0)) ? scene.since : -1
                x: 100 * (at[0] + (scene.apart - at[0]) * flown)
                y: 100 * at[1] + 160 * flown * (1 - flown) + (scene.how.stays ? 0 : user.y)
                scale: Qt.vector3d(1, 1, 1).times(scene.how.size ?? 1)
                Binding { target: item.model; property: "strikes"; when: scene.shows.startsWith("strikes"); value: scene.isMet ? 1 : 0 }
            }
            Thing {  // what he is attacked with
                readonly property real flown: (scene.since - 0.7) / 0.5
                visible: scene.how.attacked === true && flown > 0 && flown < 2
                asset: "InkBall"
                since: scene.since
                eulerRotation.y: flown < 1 ? 180 : 0
                x: 105 + 300 * Math.abs(1 - flown)
                y: 100 + 220 * Math.max(0, flown - 1)
            }
            Thing {
                asset: "Hit"
                since: scene.how.attacked && scene.since < 2 ? scene.since - 1.2 : -1
                x: 100
                y: 100
                z: 80
            }
        }
        Actor {
            visible: scene.how.meets !== undefined
            x: scene.apart * 50 + (scene.isMet && scene.since - scene.how.meets < 0.5 ? 30 * Math.sin((scene.since - scene.how.meets) * 6) : 0)
            asset: scene.runner.startsWith("Dozavi") ? "Zivor" : "Dozavi"
            does: !scene.isMet || !scene.isUsed ? "Run" : scene.since - scene.how.meets < 0.5 ? "Hit" : "Groggy"
            since: does === "Hit" ? scene.since - scene.how.meets : scene.age
            seconds: does === "Run" ? 0.55 : does === "Hit" ? 0.5 : 1
        }
        Thing {
            asset: "Hit"
            since: scene.isMet && scene.isUsed ? scene.since - scene.how.meets : -1
            x: scene.apart * 50
            y: 100
            z: 80
        }
    }

    Rectangle {  // round corners
        anchors { fill: parent; margins: -20 }
        radius: 46
        color: "transparent"
        border { color: Look.panel; width: 20 }
    }
}
