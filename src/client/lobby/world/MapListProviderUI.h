#pragma once

#include <array>

#include "lobby/world/MapListProvider.h"
#include "screens/Screen.h"

namespace Orvanta {

MapFilter FilterOf(const Widget& widget);  // from the widget's properties `filter` and `value`

// The filters above a list of maps. The player selects one filter of each group, or enters a text to search
// for, which turns the filters off.
class MapListProviderUI : public View {
public:
    Callbacks<> Changed;

    virtual Task<MapList> GetMapListTask() const;
    // Selects the filter in the group that has a toggle for it. The other group keeps its selection.
    void Choose(const MapFilter& filter) const;
    void ClearSearch() const { _inputFieldKeyword.Set(""); }

protected:
    std::vector<MapFilter> Filters() const;
    MapSortOption SortOption() const;

private:
    void OnCreated() override;
    void EnsureFiltersAreSelected();
    void OnFilterChanged();
    void OnSearchOptionChanged();
    bool SearchEnabled() const { return !_inputFieldKeyword.Get().empty(); }  // the player has entered a text

    ToggleGroup _mapModeGroup, _mapFilterGroup;
    std::map<ModeType, Image> _imgModes;  // the icons on the toggles for modes
    Dropdown _sortOptionDropdown;
    BIND(_mapModeGroup, _mapFilterGroup, _imgModes, _sortOptionDropdown)

    Dropdown _dropdownCriteria;
    Input _inputFieldKeyword;
    // These fields are optional, because the list of the player's own maps has no search.
    BIND_OPTIONAL(_dropdownCriteria, _inputFieldKeyword)
};

}  // namespace Orvanta
