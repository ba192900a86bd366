import QtQuick
import Orvanta

// The land behind the track, and the hour of the day for all of the stage.
Scenery {
    id: backdrop

    property real hills: 1  // how high its FarHills are
    property real lit: 1    // by the level's lights; else it lies in the dusk
    property list<EditValues> editValues  // of the finished picture
    property color grass    // of the hill below the landmark
    property var sun        // colours, unless they are those of the morning in Surroundings
    property var zenith
    property var horizon
    property var light      // what is far away is seen in it; the track stays as bright as it is
    Component.onCompleted: Surroundings.backdrop = backdrop
    onVisibleChanged: if (visible) Surroundings.backdrop = backdrop  // the model is kept for the next level like it
}
