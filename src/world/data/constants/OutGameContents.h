#pragma once

namespace Orvanta {

// What GameConfigData.tsv can close in the lobby.
enum class OutGameContents {
    Shop,
    MyRoom,
    Attendance,
    Mission,
    Advertisement,
    Social,
    Challenge,  // to run on the maps of others
    MapEditor,  // to build maps: without it nobody has any
    BattlePass,
    HostGame
};

}  // namespace Orvanta
