#pragma once

#include "lobby/world/custom/MapBrowserUI.h"

namespace Orvanta {

// Maps to race on against the clock, where a server vouches for the time.
class TimeAttackUI final : public MapBrowserUI {
    enum class SearchType { MapName, AuthorName };  // in the order of the file's texts

    void OnCreated() override;
    MapList MapsToShow() const override;

    Dropdown _dropdownSearchType;
    BIND(_dropdownSearchType)
};

}  // namespace Orvanta
