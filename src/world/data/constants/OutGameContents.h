#pragma once

namespace Orvanta {

// The parts of the lobby that `outgame_closed_contents` in GameConfigData.tsv can close.
enum class OutGameContents {
    Shop,
    MyRoom,
    Attendance,
    Mission,
    Advertisement,
    Social,
    Challenge,  // running alone on a map from the map browser
    MapEditor,  // building maps, and the list of the player's own maps
    BattlePass,
    HostGame
};

}  // namespace Orvanta
