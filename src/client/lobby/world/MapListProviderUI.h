#pragma once

#include <array>

#include "lobby/world/MapListProvider.h"
#include "screens/Screen.h"

namespace Orvanta {

MapFilter FilterOf(const Widget& widget);  // as its file declares it

// What the player wants to see of all maps: one of each group of filters, or a text to look for, which puts the filters out.
class MapListProviderUI : public View {
public:
    Callbacks<> Changed;

    virtual Task<MapList> GetMapListTask() const;
    void Choose(const MapFilter& filter) const;  // if there is a toggle for it; other groups stay
    void ClearSearch() const { _inputFieldKeyword.Set(""); }

protected:
    std::vector<MapFilter> Filters() const;
    MapSortOption SortOption() const;

private:
    void OnCreated() override;
    void OnFilterChanged();
    void OnSearchOptionChanged();
    bool SearchEnabled() const { return !_inputFieldKeyword.Get().empty(); }

    ToggleGroup _mapModeGroup, _mapFilterGroup;
    std::map<ModeType, Image> _imgModes;
    Dropdown _sortOptionDropdown;
    BIND(_mapModeGroup, _mapFilterGroup, _imgModes, _sortOptionDropdown)

    Dropdown _dropdownCriteria;
    Input _inputFieldKeyword;
    BIND_OPTIONAL(_dropdownCriteria, _inputFieldKeyword)  // nobody searches their own maps
};

}  // namespace Orvanta
