#pragma once

#include <array>

#include "lobby/world/MapListProvider.h"
#include "screens/Screen.h"

namespace Orvanta {

// What the player wants to see of all maps: one of each group of filters, or what he writes, which puts the filters out.
class MapListProviderUI final : public View {
public:
    Callbacks<> Changed;

    Task<MapList> GetMapListTask() const;
    // Chooses the filter, if there is a toggle for it, and those of the other group that let all through.
    void Choose(const MapFilter& filter) const;

private:
    void OnCreated() override;
    void OnFilterChanged();
    void OnSearchOptionChanged();
    bool SearchEnabled() const { return !_inputFieldKeyword.Get().empty(); }

    ToggleGroup _mapModeGroup, _mapFilterGroup;
    std::map<ModeType, Image> _imgModes;
    Dropdown _sortOptionDropdown, _dropdownCriteria;
    Input _inputFieldKeyword;
    BIND(
        _mapModeGroup, _mapFilterGroup, _imgModes, _sortOptionDropdown, _dropdownCriteria, _inputFieldKeyword)
};

}  // namespace Orvanta
