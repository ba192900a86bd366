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
    const bool byAuthor = SearchType(_dropdownSearchType.Value()) == SearchType::AuthorName;
    const std::string wanted = Lower(_inputSearchMap.Get());
    const auto isWanted = [&](const MapSlotData& map) {
        const std::string text =
            byAuthor ? map.Entry.creatortag() : MapTitle(map.Entry.creatorid(), map.Entry.mapname());
        return map.MapMode() == ModeType::TimeAttack && Lower(text).find(wanted) != std::string::npos;
    };
    MapList maps = LevelDataContainer::LevelSlotList(LevelListType::New);
    std::erase_if(maps, std::not_fn(isWanted));
    return maps;
}

}  // namespace Orvanta
