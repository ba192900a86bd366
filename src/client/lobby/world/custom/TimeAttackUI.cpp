#include "lobby/world/custom/TimeAttackUI.h"

#include <functional>

#include "core/Text.h"
#include "data/maps/MapTitle.h"
#include "lobby/world/MapActions.h"

namespace Orvanta {

REGISTER_COMPONENT(TimeAttackUI)

// A map in the list. A click starts the run at once, instead of opening a description of the map.
class TimeAttackSlot final : public MapCardUI {
    void OnClickSlot() override { MapActions::PlayOnGameServer(_map); }
};
REGISTER_COMPONENT(TimeAttackSlot)

void TimeAttackUI::OnCreated() {
    MapBrowserUI::OnCreated();
    _dropdownSearchType.Changed().Add([this](int) { ShowMaps(); });
}

MapList TimeAttackUI::MapsToShow() const {
    const auto searchType = SearchType(_dropdownSearchType.Value());
    const std::string searchedText = Lower(_inputSearchMap.Get());
    const auto isWanted = [&](const MapSlotData& map) {
        const std::string text = searchType == SearchType::AuthorName
                                     ? map.Entry.creatortag()
                                     : MapTitle(map.Entry.creatorid(), map.Entry.mapname());
        const bool isFound = Lower(text).find(searchedText) != std::string::npos;
        return map.MapMode() == ModeType::TimeAttack && isFound;
    };
    // Despite its name, the list `New` contains published maps of any age.
    MapList publishedMaps = LevelDataContainer::LevelSlotList(LevelListType::New);
    std::erase_if(publishedMaps, std::not_fn(isWanted));
    return publishedMaps;
}

}  // namespace Orvanta
