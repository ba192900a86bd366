#pragma once

#include "lobby/world/custom/MapBrowserUI.h"

namespace Orvanta {

// Lists maps for runs against the clock on a game server, which measures the time.
class TimeAttackUI final : public MapBrowserUI {
    enum class SearchType { MapName, AuthorName };  // in the order of the dropdown's options in the QML file

    void OnCreated() override;
    MapList MapsToShow() const override;

    Dropdown _dropdownSearchType;
    BIND(_dropdownSearchType)
};

}  // namespace Orvanta
