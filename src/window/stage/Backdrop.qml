import QtQuick
import Orvanta

// The landscape behind the track. Its colours also define the light and the sky of the whole stage.
Scenery {
    id: backdrop

    property real hills: 1  // scales the height of its FarHills
    property real lit: 1    // 1 while the level's lights are on, 0 while they are off
    property list<EditValues> editValues  // the theme's post-processing
    property color grass    // the colour of the hill below the landmark
    // Colours that replace the defaults in Surroundings, if they are set.
    property var sun
    property var zenith
    property var horizon
    property var light      // is multiplied with the colours of the landscape, but not of the track
    Component.onCompleted: Surroundings.backdrop = backdrop
    // A later level with the same theme shows this object again instead of creating a new one.
    onVisibleChanged: if (visible) Surroundings.backdrop = backdrop
}
