#pragma once

#include "lobby/world/custom/MapBrowserUI.h"
#include "tasks/Routine.h"

namespace Orvanta {

// Lists maps of all players, and the player's own maps with buttons to edit and delete them.
class CustomLevelUI final : public MapBrowserUI {
    void OnCreated() override;
    void ShowSelectedList();
    MapList MapsToShow() const override;
    void OnSearchChanged() override;
    Routine SearchMap();

    Routine _search;  // the search for the current text
    MapList _searchResult;

    std::map<LevelListType, Toggle> _toggles;
    Button _btnCreateLevel;
    BIND(_toggles, _btnCreateLevel)
};

}  // namespace Orvanta
