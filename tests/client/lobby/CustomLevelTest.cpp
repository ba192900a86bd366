/*
 * Checks which maps the custom level windows list, and how searching and focus work in them. The
 * fixture answers the map calls with a few fixed maps, puts Harbour into the game's own map data
 * and enters the lobby. Each test then opens a window, waits until the list has the expected names
 * and goes on with tabs, searches or keys. The lists are compared as names joined with commas, so
 * their order matters as well.
 */
#include "core/Files.h"
#include "data/maps/ThemeData.h"
#include "level/storage/MapUtils.h"
#include "lobby/LobbyFixture.h"
#include "lobby/MapOf.h"
#include "lobby/world/custom/CustomLevelInfoUI.h"
#include "lobby/world/custom/CustomLevelUI.h"
#include "lobby/world/custom/TimeAttackUI.h"
#include "presentation/popups/AnnouncementUI.h"

namespace Orvanta {
namespace {

using grpc::Status;

// Lea has published the maps Tower and Bridge, and Max one that is called Lea. Kim's Tunnel isn't published.
// Harbour is an official map.
class CustomLevels : public Lobby {
protected:
    CustomLevels() {
        backend.On(Calls::Map::ListFeaturedMaps, [](auto&, auto&, auto& response) {
            *response.add_maps() = MapOf("Orvanta", "Harbour");
            return Status::OK;
        });
        backend.On(Calls::Map::ListCommunityMaps, [this](auto&, auto&, auto& response) {
            // Only this list fails when the backend is away. The other handlers still answer.
            if (isBackendAway) return Status(grpc::StatusCode::NOT_FOUND, "");
            *response.add_maps() = MapOf("lea", "Tower");
            *response.add_maps() = MapOf("lea", "Bridge", "TimeAttack");
            *response.add_maps() = MapOf("max", "Lea", "TimeAttack");
            return Status::OK;
        });
        backend.On(Calls::Map::ListMyMaps, [](auto&, auto&, auto& response) {
            *response.add_maps() = MapOf("kim", "Tunnel");
            // Without a publishing date, the map counts as unpublished.
            response.mutable_maps(0)->mutable_publishdata()->clear_publisheddate();
            return Status::OK;
        });
        backend.On(Calls::Map::SearchMap, [](auto&, auto& request, auto& response) {
            // Tunnel is never in this response, so the client itself has to add it to the results
            // for "t".
            if (request.value() == "t") *response.add_maps() = MapOf("lea", "Tower");
            return Status::OK;
        });
        // Takes the container type from DataManager::Maps, whatever reference or const it has. The
        // maps are replaced before Enter, so that the lobby starts with Harbour as the only one.
        std::remove_cvref_t<decltype(*DataManager::Maps)> maps;
        maps.Add({.ID = 1, .ModeType = ModeType::Main, .MapCreatorId = "Orvanta", .MapName = "Harbour"});
        DataManager::Maps.Replace(maps);
        Enter();
    }

    static std::string ListedMaps() {
        std::vector<std::string> names;
        for (const MapSlotData& map : Item("_scroll").Object().Get<MapSlotListUI>()->Data())
            names.push_back(map.Entry.mapname());
        return Join(names, ", ");
    }
    // Lists are filled by calls that take some frames, so tests wait for the names instead of
    // reading them at once.
    static void WaitForMaps(const std::string& maps) {
        RunUntil([&maps] { return ListedMaps() == maps; });
    }
    static void Search(const char* text) { Input(Item("_inputSearchMap").Object()).Set(text); }

    std::atomic<bool> isBackendAway = false;
};

TEST_F(CustomLevels, AreInFourLists) {
    UIManager::Instance().OpenUI<CustomLevelUI>();
    WaitForMaps("Harbour");
    const std::pair<const char*, const char*> lists[] = {{"_toggles New", "Tower, Bridge, Lea"},
        {"_toggles Official", "Harbour"}, {"_toggles MyLevels", "Tunnel"}};
    for (const auto& [tab, maps] : lists) {
        Click(tab);
        EXPECT_EQ(ListedMaps(), maps) << tab;
    }
    Search("t");
    WaitForMaps("Tower, Tunnel");  // Tunnel is Kim's own map, which isn't published
    Click("_toggles New");
    // Changing the tab ends the search: the full list is back and the text field is empty.
    EXPECT_EQ(ListedMaps(), "Tower, Bridge, Lea");
    EXPECT_EQ(Input(Item("_inputSearchMap").Object()).Get(), "");
}

TEST_F(CustomLevels, OnThisDeviceAreListedWithoutTheBackend) {
    // Of the maps by others, only Tower gets a local file. Bridge and Lea therefore have to be
    // missing from the list below once the backend is away.
    ReplaceFile(MapUtils::MapLocalPath("lea", "Tower") + ".lm", "it has been raced on");
    UIManager::Instance().OpenUI<CustomLevelUI>();
    WaitForMaps("Harbour");
    isBackendAway = true;
    Click("_btnRefresh");
    RunUntil([] { return UIManager::Instance().IsOpenedUI<AnnouncementUI>(); });
    // The failed refresh is announced in a popup, which is closed before the tabs are used.
    UIManager::Instance().CloseUI<AnnouncementUI>();
    Click("_toggles New");
    WaitForMaps("Tower");
    Click("_toggles Official");
    EXPECT_EQ(ListedMaps(), "Harbour");
}

TEST_F(CustomLevels, ForTimeAttacksAreFoundByNameOrAuthor) {
    UIManager::Instance().OpenUI<TimeAttackUI>();
    WaitForMaps("Bridge, Lea");
    // The capitals show that case is ignored. Max's map Lea matches by its name, but Lea's map
    // Bridge doesn't, because the search is for names at first.
    Search("LEA");
    EXPECT_EQ(ListedMaps(), "Lea");
    // Value 1 searches by author. The same text now finds Bridge, which is by lea, and no longer
    // the map Lea, which is by max.
    Dropdown(Item("_dropdownSearchType").Object()).SetValue(1);
    EXPECT_EQ(ListedMaps(), "Bridge");
}

TEST_F(CustomLevels, HaveTheFocusAtFirstAndAfterASearch) {
    const auto isChosen = [] { return UIManager::Instance().IsOpenedUI<CustomLevelInfoUI>(); };
    UIManager::Instance().OpenUI<CustomLevelUI>();
    WaitForMaps("Harbour");
    RunFrames(3);
    // Nothing has been clicked yet, so this press opens a map only if the list already has the
    // focus.
    Press("<Gamepad>/buttonSouth");
    EXPECT_TRUE(isChosen());
    Press("<Gamepad>/buttonEast");
    EXPECT_FALSE(isChosen());

    Input(Item("_inputSearchMap").Object()).Focus();
    SimulateTyping("t");
    WaitForMaps("Tower, Tunnel");
    Press("<Keyboard>/enter");
    EXPECT_FALSE(isChosen()) << "the first Enter should only end the search";
    Press("<Keyboard>/enter");
    EXPECT_TRUE(isChosen());
}

}  // namespace
}  // namespace Orvanta
