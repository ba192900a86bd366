/*
 * Repeats the known maps until there are enough, hands them to the slot list of the map tab and
 * moves that list further in each frame.
 */
#include "core/Clock.h"
#include "data/maps/ThemeData.h"
#include "lobby/world/MapsTabUI.h"

namespace Orvanta {

// Scrolls fast through a list of 500 maps, for measuring its speed.
class ManyMapsSheet final : public Screen {
    void OnStarted() override {
        MapList maps;
        // The size is tested only after a full round, so 120 maps would give 600 entries. At least
        // one map is needed for the loop to end.
        while (maps.size() < 500)
            for (const auto& [id, map] : DataManager::Maps) {
                Commons::MapEntry& entry = maps.emplace_back().Entry;
                entry.set_creatorid(map.MapCreatorId);
                entry.set_mapname(map.MapName);
                entry.set_mapmode(Format("{0}", map.ModeType));
                entry.set_difficulty(Format("{0}", map.Difficulty));
                entry.mutable_publishdata()->mutable_publisheddate()->set_seconds(1);
            }
        _list = _maps->Object().GetInChildren<MapSlotListUI>();
        _list->SetData(std::move(maps));
    }
    void OnUpdate() override {
        constexpr float pointsInSecond = 1500;
        const ScrollView list(_list->Object());
        // Scaled by the frame time to keep the speed even: a frame of 0.02 seconds moves the list
        // by 30 points.
        list.SetContentPosition(list.ContentPosition() + Vector2{0, pointsInSecond * Time().Delta()});
    }

    Ref<MapSlotListUI> _list;
    Ref<MapsTabUI> _maps;
    BIND(_maps)
};
REGISTER_COMPONENT(ManyMapsSheet)

}  // namespace Orvanta
