/*
 * Feeds the map browsers with official maps and with maps made up for Kim. BuildLists stores the
 * official ones as JSON in the preferences and lets LevelDataContainer build its lists from stored
 * data. OwnMap makes Kim's maps, which MyLevelsSheet posts as an event.
 */
#include <google/protobuf/util/json_util.h>

#include "account/UserDataManager.h"
#include "calls/Map.h"
#include "lobby/world/MapListProvider.h"
#include "lobby/world/custom/CustomLevelInfoUI.h"
#include "lobby/world/custom/CustomLevelUI.h"
#include "lobby/world/custom/TimeAttackUI.h"
#include "lobby/world/mine/MyMapActions.h"
#include "screens/items/Element.h"
#include "storage/Preferences.h"
#include "views/PopupOfTheLobby.h"

// The older map browsers, with the data of the player Kim, who has built two maps.

namespace Orvanta {

namespace {

MapList Published() {
    MapList maps;
    MapListProvider::AddOfficialMaps(maps, MapListProvider::AllModes);
    for (MapSlotData& map : maps) {
        // The mutable calls create the dates where they are missing, so each map counts as
        // published and featured.
        map.Entry.mutable_publishdata()->mutable_publisheddate()->set_seconds(1);
        map.Entry.mutable_publishdata()->mutable_featureddate()->set_seconds(1);
    }
    return maps;
}

void BuildLists() {
    Frontend::ListCommunityMapsResponse stored;
    for (const MapSlotData& map : Published()) *stored.add_maps() = map.Entry;
    std::string text;
    google::protobuf::util::MessageToJsonString(stored, &text);
    // Replaces what was stored under this key, and has to come before the lists are built from it.
    Preferences().Set("MapEntries", text);
    LevelDataContainer::BuildWithStoredData();
}

MapSlotData OwnMap(const char* name) {
    // Makes Kim the current user too, so that the creator of the map and the user have the same
    // id.
    UserDataManager::Instance().UserData.UserId = "kim";
    MapSlotData map;
    map.Entry.set_creatorid("kim");
    map.Entry.set_creatortag("Kim#0001");
    map.Entry.set_mapname(name);
    map.Entry.set_mapmode("Main");
    map.Entry.mutable_publishdata()->mutable_createddate()->set_seconds(1);
    return map;
}

class CustomLevelSheet final : public Screen {
    void OnStarted() override {
        BuildLists();
        View::Create<CustomLevelUI>(&Object());
    }
};
class MyLevelsSheet final : public Screen {
    void OnStarted() override {
        MapSlotData attic = OwnMap("Attic");
        // Attic gets a publishing date and Cellar has only its creation date, which gives one
        // published and one unpublished map.
        attic.Entry.mutable_publishdata()->mutable_publisheddate()->set_seconds(1);
        Post(MyMapsEvent{{OwnMap("Cellar"), attic}, {}});
        for (const Element* item : View::Create<CustomLevelUI>(&Object()).Object().GetAll<Element>())
            if (Widget(item->Object()).Setting("key") == "MyLevels") Toggle(item->Object()).SetOn(true);
    }
};
class TimeAttackSheet final : public Screen {
    void OnStarted() override {
        BuildLists();
        View::Create<TimeAttackUI>(&Object());
    }
};
class PuzzleInfoSheet final : public PopupOfTheLobby {
    // Needs at least one official map. The temporary list lives until Open returns.
    void Open() override { CustomLevelInfoUI::Open(Published().front(), MatchType::DailyPuzzle); }
};
REGISTER_COMPONENT(PuzzleInfoSheet)
REGISTER_COMPONENT(CustomLevelSheet)
REGISTER_COMPONENT(MyLevelsSheet)
REGISTER_COMPONENT(TimeAttackSheet)

}  // namespace

}  // namespace Orvanta
