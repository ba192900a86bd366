#include "lobby/world/MapListProviderUI.h"

#include <algorithm>

#include "presentation/AtlasManager.h"

namespace Orvanta {

REGISTER_COMPONENT(MapListProviderUI)

namespace {

// These lists have the same order as the options of the dropdowns in the QML file.
const MapSortOption SortOptions[] = {
    {.SortBy = "", .SortDesc = true},  // the newest maps first
    {.SortBy = "likes", .SortDesc = true},
    {.SortBy = "challenges", .SortDesc = true},
    {.SortBy = "name", .SortDesc = false},
};
constexpr Frontend::SearchCriteria CriteriaOptions[] = {
    Frontend::MAP_NAME, Frontend::CREATOR_TAG, Frontend::CREATOR_ID};

const MapFilter FilterForAllMaps;

// Returns the group's toggle for the filter. Null if there is none.
Toggle ToggleFor(const ToggleGroup& group, const MapFilter& filter) {
    for (const Toggle& toggle : group.Toggles())
        if (FilterOf(toggle) == filter) return toggle;
    return {};
}

}  // namespace

MapFilter FilterOf(const Widget& widget) {
    return {widget.Setting("filter"), widget.Setting("value")};
}

// The player either selects filters or searches for a text, but never both.
void MapListProviderUI::OnCreated() {
    for (const auto& [mode, icon] : _imgModes) icon.Set(AtlasManager::GetSprite(GetModeIconPath(mode)));
    for (const ToggleGroup& group : {_mapModeGroup, _mapFilterGroup}) {
        group.SetCanAllBeOff(true);  // a search turns the filters off
        for (const Toggle& toggle : group.Toggles())
            toggle.Changed().Add([this](bool) { OnFilterChanged(); });
    }
    _sortOptionDropdown.Changed().Add([this](int) { OnFilterChanged(); });
    // The criteria say whether a search compares the names or the creators of the maps.
    _dropdownCriteria.Changed().Add([this](int) {
        const bool isSearching = SearchEnabled();
        if (isSearching) OnSearchOptionChanged();
    });
    _inputFieldKeyword.Changed().Add([this](const std::string&) { OnSearchOptionChanged(); });
    EnsureFiltersAreSelected();  // the screen starts with filters, not with a search
}

void MapListProviderUI::Choose(const MapFilter& filter) const {
    for (const ToggleGroup& group : {_mapModeGroup, _mapFilterGroup})
        if (const Toggle toggle = ToggleFor(group, filter)) toggle.SetOn(true);
}

// In each group without a selected toggle, selects the toggle for all maps.
void MapListProviderUI::EnsureFiltersAreSelected() {
    for (const ToggleGroup& group : {_mapModeGroup, _mapFilterGroup})
        if (!group.Selected()) ToggleFor(group, FilterForAllMaps).SetOnSilently(true);
}

void MapListProviderUI::OnFilterChanged() {
    _inputFieldKeyword.SetSilently("");  // a search ignores the filters, so it ends now
    EnsureFiltersAreSelected();
    Changed.Call();
}

// Turns off all filters while the player searches for a text, because a search ignores them.
void MapListProviderUI::OnSearchOptionChanged() {
    if (!SearchEnabled()) return OnFilterChanged();
    for (const ToggleGroup& group : {_mapModeGroup, _mapFilterGroup}) group.Selected().SetOnSilently(false);
    Changed.Call();
}

std::vector<MapFilter> MapListProviderUI::Filters() const {
    return {FilterOf(_mapModeGroup.Selected()), FilterOf(_mapFilterGroup.Selected())};
}

MapSortOption MapListProviderUI::SortOption() const {
    return SortOptions[_sortOptionDropdown.Value()];
}

Task<MapList> MapListProviderUI::GetMapListTask() const {
    if (SearchEnabled())
        return MapListProvider::Search(CriteriaOptions[_dropdownCriteria.Value()], _inputFieldKeyword.Get());
    return MapListProvider::GetMapList(Filters(), SortOption());
}

}  // namespace Orvanta
