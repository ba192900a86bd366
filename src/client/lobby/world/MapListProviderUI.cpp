#include "lobby/world/MapListProviderUI.h"

#include <algorithm>

#include "presentation/AtlasManager.h"

namespace Orvanta {

REGISTER_COMPONENT(MapListProviderUI)

namespace {

// In the order of the file's texts.
const MapSortOption SortOptions[] = {{""}, {"likes"}, {"challenges"}, {"name", false}};
constexpr Frontend::SearchCriteria CriteriaOptions[] = {Frontend::MAP_NAME, Frontend::CREATOR_TAG};

MapFilter FilterOf(const Toggle& toggle) {
    return {toggle.Setting("filter"), toggle.Setting("value")};
}

Toggle ToggleFor(const ToggleGroup& group, const MapFilter& filter) {
    for (const Toggle& toggle : group.Toggles())
        if (FilterOf(toggle) == filter) return toggle;
    return {};
}

}  // namespace

void MapListProviderUI::OnCreated() {
    for (const auto& [mode, icon] : _imgModes) icon.Set(AtlasManager::GetSprite(GetModeIconPath(mode)));
    for (const ToggleGroup& group : {_mapModeGroup, _mapFilterGroup})
        for (const Toggle& toggle : group.Toggles())
            toggle.Changed().Add([this](bool on) {
                if (on) OnFilterChanged();
            });
    Choose({});
    _sortOptionDropdown.Changed().Add([this](int) { OnFilterChanged(); });
    _dropdownCriteria.Changed().Add([this](int) {
        if (SearchEnabled()) OnSearchOptionChanged();
    });
    _inputFieldKeyword.Changed().Add([this](const std::string&) { OnSearchOptionChanged(); });
}

void MapListProviderUI::Choose(const MapFilter& filter) const {
    _inputFieldKeyword.SetSilently("");
    for (const ToggleGroup& group : {_mapModeGroup, _mapFilterGroup}) {
        group.SetMayBeNone(false);
        const Toggle wanted = ToggleFor(group, filter);
        (wanted ? wanted : ToggleFor(group, {})).SetOnSilently(true);
    }
}

void MapListProviderUI::OnFilterChanged() {
    _inputFieldKeyword.SetSilently("");
    for (const ToggleGroup& group : {_mapModeGroup, _mapFilterGroup}) {
        if (!group.WhichIsOn()) ToggleFor(group, {}).SetOnSilently(true);
        group.SetMayBeNone(false);
    }
    Changed.Call();
}

void MapListProviderUI::OnSearchOptionChanged() {
    if (!SearchEnabled()) return OnFilterChanged();
    for (const ToggleGroup& group : {_mapModeGroup, _mapFilterGroup}) {
        group.SetMayBeNone(true);
        group.WhichIsOn().SetOnSilently(false);
    }
    Changed.Call();
}

std::vector<MapFilter> MapListProviderUI::Filters() const {
    return {FilterOf(_mapModeGroup.WhichIsOn()), FilterOf(_mapFilterGroup.WhichIsOn())};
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
