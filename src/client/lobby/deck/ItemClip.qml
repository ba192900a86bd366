import QtQuick
import QtQuick3D
import Orvanta

// Shows in a loop how a runner uses an item. `shows` consists of one of the `ways` and the item's model, such
// as "thrown Bola".
ClipStage {
    id: scene
    property string shows
    property string runner

    // The fields that describe a way to use an item. All are optional.
    // at: the item's position, in cells from the runner
    // size: the scale of the item's model
    // meets: seconds until the item hits a rival; without this field, there is no rival
    // apart: the distance between the runner and the rival, in cells
    // flies: whether the item flies to the rival
    // lasts: seconds for which the item stays after the hit
    // does, seconds, high: the runner's animation, its duration, and how many cells it takes the runner up
    // stays: whether the item stays at its height while the runner goes up
    // speed: the factor by which the runner is faster for a while
    // attacked: whether the item fends off an attack
    // falls: whether the runner lies on the ground until the item is used
    // wall: whether the runner climbs a wall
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
    readonly property string item: shows.split(" ")[1] ?? ""             // the item's model
    readonly property var how: shows ? ways[shows.split(" ")[0]] : ({})  // the way in which it is used

    readonly property real since: time - 0.7         // seconds since the runner used the item
    readonly property bool isUsed: since >= 0 && time < length - 0.3
    readonly property bool isMet: how.meets < since  // whether the item has hit the rival
    readonly property real sinceHit: since - how.meets
    readonly property bool isRunning: !how.wall && !(how.falls && since < 0)
    readonly property real apart: how.apart ?? 3.1   // between the runner and the rival, in cells

    speed: isRunning ? 7 * (since > 0 && since < 1.5 ? how.speed ?? 1 : 1) : 0
    onShowsChanged: time = 0

    track: Rectangle {
        visible: scene.how.wall ?? false
        x: scene.width / 2 + 0.5 * scene.cell
        width: 1.4 * scene.cell
        height: scene.height - 0.62 * scene.cell
        color: Look.gold
    }

    Node {  // the runner, in the middle if there is no rival
        x: scene.how.meets ? -scene.apart * 50 : 0
        ClipRunner {
            id: user
            readonly property bool isActing: scene.isUsed && scene.how.does !== undefined && scene.since < scene.how.seconds
            readonly property real progress: isActing ? scene.since / scene.how.seconds : 0
            asset: scene.runner
            age: scene.age
            does: {
                if (isActing) return scene.how.does
                if (scene.how.falls && scene.since < 0) return "Dead"
                if (scene.how.wall) return "WallSlide"
                return scene.isUsed && scene.since < 0.35 ? "Skill1" : "Run"
            }
            since: {
                if (isActing || does === "Skill1") return scene.since
                return does === "Dead" ? scene.time : scene.age
            }
            seconds: isActing ? scene.how.seconds : does === "Run" ? 0.55 : 0.7
            y: (scene.how.high ?? 0) * 400 * progress * (1 - progress)
            Binding { target: user.model; property: "_Stealth"; value: scene.isUsed && scene.shows === "hides" ? 1 : 0 }
            Binding { target: user.model; property: "_GetLifeOrb"; value: scene.isUsed && scene.shows.startsWith("heals") && scene.since < 0.5 ? 1 : 0 }
        }
        ClipThing {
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
        ClipThing {  // the attack that the item fends off
            readonly property real flown: (scene.since - 0.7) / 0.5
            visible: scene.how.attacked === true && flown > 0 && flown < 2
            asset: "InkBall"
            since: scene.since
            eulerRotation.y: flown < 1 ? 180 : 0
            x: 105 + 300 * Math.abs(1 - flown)
            y: 100 + 220 * Math.max(0, flown - 1)
        }
        ClipThing {
            asset: "Hit"
            since: scene.how.attacked && scene.since < 2 ? scene.since - 1.2 : -1
            x: 100
            y: 100
            z: 80
        }
    }
    ClipRunner {  // the rival
        readonly property bool isKnockedBack: scene.isMet && scene.sinceHit < 0.5
        visible: scene.how.meets !== undefined
        x: scene.apart * 50 + (isKnockedBack ? 30 * Math.sin(scene.sinceHit * 6) : 0)
        asset: scene.runner.startsWith("Dozavi") ? "Zivor" : "Dozavi"
        age: scene.age
        does: {
            if (!scene.isMet || !scene.isUsed) return "Run"
            return isKnockedBack ? "Hit" : "Groggy"
        }
        since: does === "Hit" ? scene.sinceHit : scene.age
        seconds: does === "Run" ? 0.55 : does === "Hit" ? 0.5 : 1
    }
    ClipThing {
        asset: "Hit"
        since: scene.isMet && scene.isUsed ? scene.sinceHit : -1
        x: scene.apart * 50
        y: 100
        z: 80
    }
}
