/*
 * Tests how maps are requested, filtered, searched and listed, from the list provider up to the
 * map window and the start of a race. One fixture answers the calls with a few fixed maps and
 * replaces the official ones in the game data; a second one builds on it and opens the window. The
 * backend ignores the filters, so the tests check the text of the request for what is left to the
 * backend, and the listed names for what the client adds or removes. Flags let a test delay or
 * fail an answer, and most checks wait because answers arrive later.
 */
#include <set>

#include "agents/bots/Bot.h"
#include "data/maps/ThemeData.h"
#include "hud/results/MapVoteUI.h"
#include "lobby/LobbyFixture.h"
#include "lobby/MapOf.h"
#include "lobby/TopFrameUI.h"
#include "lobby/world/LyrithWorldUI.h"
#include "lobby/world/MapDetailPopupUI.h"
#include "match/GameManager.h"
#include "match/players/PlayerManager.h"
#include "presentation/AtlasManager.h"
#include "presentation/popups/AnnouncementUI.h"
#include "screens/Pointer.h"
#include "settings/SettingUI.h"
#include "simulation/OV.h"

namespace Orvanta {
namespace {

using grpc::Status;

// Joins the names in list order without a trailing comma, so two maps give "Tower, Bridge" and an
// empty list gives an empty text.
std::string Names(const MapList& maps) {
    std::string names;
    for (const MapSlotData& map : maps) names += (names.empty() ? "" : ", ") + map.Entry.mapname();
    return names;
}

// Lea has published Tower and Bridge, and Bridge is one of Kim's favourites. Two maps are official: Harbour
// for races, and Meadow for time attacks.
class MapBrowser : public ClientWithTestBackend {
protected:
    MapBrowser() {
        backend.On(Calls::Sync::Sync, [](auto&, auto&, auto& response) {
            *response.mutable_userstate() = KimWithGold(0);
            response.mutable_userstate()->add_favoritemaps("lea-Bridge");
            return Status::OK;
        });
        backend.On(Calls::Map::UnfavoriteMap, [](auto&, auto&, auto& response) {
            *response.mutable_userstate() = KimWithGold(0);
            return Status::OK;
        });
        // The answer has the same three maps for every request. Harbour is among them although it
        // is also in the official data below, which shows whether the client lists a map twice.
        backend.On(Calls::Map::ListCommunityMaps, [this](auto&, auto& request, auto& response) {
            lastRequest = request.ShortDebugString();
            if (fails) return Status(grpc::StatusCode::NOT_FOUND, "there are none");
            for (const char* map : {"Tower", "Bridge"}) *response.add_maps() = MapOf("lea", map);
            *response.add_maps() = MapOf("Orvanta", "Harbour");
            return Status::OK;
        });
        backend.On(Calls::Map::SearchMap, [this](auto&, auto& request, auto& response) {
            // Only the search for "to" is held back, so that a later search can overtake it. The
            // flag is read again in each round, and clearing it lets the handler finish.
            while (isSlow && request.value() == "to")
                std::this_thread::sleep_for(std::chrono::milliseconds(1));
            *response.add_maps() = MapOf("lea", ("Found " + request.value()).c_str());
            // Counted after the delay, so the number tells how many searches have been handled to
            // the end, not how many were received.
            ++searches;
            return Status::OK;
        });
        SignIn();
        // The favourites are part of the user state, so the client has to sync before a filter for
        // them can find Bridge.
        ResultOf(Client().Sync());
        std::remove_cvref_t<decltype(*DataManager::Maps)> maps;
        maps.Add({.ID = 1, .ModeType = ModeType::Main, .MapCreatorId = "Orvanta", .MapName = "Harbour"});
        maps.Add({.ID = 2, .ModeType = ModeType::TimeAttack, .MapCreatorId = "Orvanta", .MapName = "Meadow"});
        DataManager::Maps.Replace(maps);
    }

    std::string lastRequest;
    // Atomic because the tests set and read these while handlers run on other threads.
    std::atomic<bool> fails = false, isSlow = false;
    std::atomic<int> searches = 0;
};

// Official maps that the answer lacks are appended if they fit the filters: Meadow is listed
// without a filter, but not among races, as it is a time attack. Favourites aren't part of the
// request and are picked by the client. A descending order is the default; an ascending one leaves
// sortDesc out of the text, because false is the default value of the field.
TEST_F(MapBrowser, RequestsAndListsMapsByTheFilters) {
    const struct {
        const char* what;
        std::vector<MapFilter> filters;
        MapSortOption sort;
        const char *request, *maps;
    } cases[] = {
        {"all maps", {{}, {}}, {}, "sortDesc: true", "Tower, Bridge, Harbour, Meadow"},
        {"by name", {{}, {}}, {"name", false}, "sortBy: \"name\"", "Bridge, Harbour, Meadow, Tower"},
        {"races", {{"mapMode", "Main"}, {}}, {"likes"}, "mapMode: \"Main\" sortBy: \"likes\" sortDesc: true",
            "Tower, Bridge, Harbour"},
        {"easy maps", {{}, {"difficulty", "Easy"}}, {}, "difficulty: \"Easy\" sortDesc: true",
            "Tower, Bridge, Harbour"},
        {"two tags", {{}, {"tags", "wire, jump"}}, {}, "tags: \"wire\" tags: \"jump\" sortDesc: true",
            "Tower, Bridge, Harbour"},
        {"favourites", {{}, {"favorites"}}, {}, "sortDesc: true", "Bridge"},
        {"official maps", {{}, {"official"}}, {}, "", "Harbour, Meadow"},
    };
    for (const auto& c : cases) {
        // Official maps are listed without a call. Without this line, the request of the case
        // before would still be here and the comparison with an empty text would fail.
        lastRequest.clear();
        const MapList maps = ResultOf(MapListProvider::GetMapList(c.filters, c.sort));
        EXPECT_EQ(lastRequest, c.request) << c.what;
        EXPECT_EQ(Names(maps), c.maps) << c.what;
    }
}

// Each row adds one date to the row above it, and the status is that of the date added. A map with
// all four dates is therefore published, even though it was once rejected.
TEST(MapSlotData, ReturnsThePublishStatusOfAMap) {
    const struct {
        int64_t submitted, approved, rejected, published;
        LevelPublishStatus is;
    } cases[] = {
        {0, 0, 0, 0, LevelPublishStatus::Created},
        {1, 0, 0, 0, LevelPublishStatus::Submitted},
        {1, 2, 0, 0, LevelPublishStatus::Approved},
        {1, 2, 3, 0, LevelPublishStatus::Rejected},
        {1, 2, 3, 4, LevelPublishStatus::Published},
    };
    for (const auto& c : cases) {
        Commons::MapPublishData dates;
        // The mutable accessors create all four dates in every case, so a date of 0 seconds has to
        // count as not set.
        dates.mutable_submitteddate()->set_seconds(c.submitted);
        dates.mutable_approveddate()->set_seconds(c.approved);
        dates.mutable_rejecteddate()->set_seconds(c.rejected);
        dates.mutable_publisheddate()->set_seconds(c.published);
        EXPECT_EQ(GetPublishStatus(dates), c.is);
    }
    MapSlotData featured;
    featured.Entry.mutable_publishdata()->mutable_featureddate()->set_seconds(5);
    EXPECT_FALSE(featured.IsPublished()) << "a map without a publishing date shouldn't count as published";
}

// The vote is derived from the opinions before and after, with the like as the first flag and the
// dislike as the second. Changing from like to dislike takes a single Dislike without an Unlike
// before it, and an unchanged opinion takes no call.
TEST(MapVote, NeedsAtMostOneCall) {
    constexpr MapOpinion none, likes{true, false}, dislikes{false, true};
    const struct {
        MapOpinion before, now;
        std::optional<MapVote> vote;
    } cases[] = {
        {none, none, std::nullopt},
        {likes, likes, std::nullopt},
        {none, likes, MapVote::Like},
        {none, dislikes, MapVote::Dislike},
        {likes, none, MapVote::Unlike},
        {dislikes, none, MapVote::Undislike},
        {likes, dislikes, MapVote::Dislike},
        {dislikes, likes, MapVote::Like},
    };
    for (const auto& c : cases) EXPECT_EQ(ChangedVote(c.before, c.now), c.vote);
}

// Kim has opened the screen with all published maps.
class MapWindow : public MapBrowser {
protected:
    MapWindow() {
        View::Create<UIManager>();
        Screens->Load("Lobby");
        RunFrames(3);
        LyrithWorldUI::Open(LyrithWorldMenu::Maps);
    }
    // A test that ends early could leave a search waiting, and its handler would loop forever
    // unless the flag is cleared. The screens are destroyed here, while the window and the members
    // of the base class still exist.
    ~MapWindow() override {
        isSlow = false;
        UIManager::Instance().Object().DestroyNow();
    }

    static void RunFrames(int frames) {
        for (int i = 0; i < frames; ++i) Window().RunFrame(1. / 60);
    }
    static GameObject& Item(std::string_view name) {
        return *UIManager::Instance().GetUI<LyrithWorldUI>()->Object().FindBelow(name);
    }
    static std::string ListedMaps() { return Names(Item("_mapsTab").GetInChildren<MapSlotListUI>()->Data()); }
    // Compares the whole list including its order. A list that already matches ends the wait at
    // once, so wait for a different list in between when an update matters.
    static void WaitForMaps(const std::string& maps) {
        RunUntil([&maps] { return ListedMaps() == maps; });
    }
    static void Click(std::string_view name) {
        SimulatedFinger::Mouse().Click(Widget(Item(name)));
        RunFrames(1);
    }
    static void Search(const char* text) { Input(Item("_inputFieldKeyword")).Set(text); }
    static bool IsOn(const char* filter) { return Toggle(*Item("_mapModeGroup").FindBelow(filter)).IsOn(); }
    static constexpr const char* Everything = "Tower, Bridge, Harbour, Meadow";

private:
    // Members are created before the body of the constructor runs and destroyed after that of the
    // destructor, so the window outlives the screens.
    GameWindow _window;
};

TEST_F(MapWindow, ShowsTheResultOfTheLastSearch) {
    WaitForMaps(Everything);
    isSlow = true;
    Search("to");
    // Gives the first search time to be sent. If the text were replaced at once, there might be no
    // late result to ignore.
    RunFrames(3);
    Search("tower");
    WaitForMaps("Found tower");
    isSlow = false;
    // Both searches are now handled, but the first answer may still be on its way to the client.
    // The frames below give it the chance to replace the list wrongly.
    RunUntil([this] { return searches == 2; });
    RunFrames(20);
    EXPECT_EQ(ListedMaps(), "Found tower") << "the late result of the first search should be ignored";
}

TEST_F(MapWindow, HasATabForEachMode) {
    // Relies on the modes being numbered from 0 without gaps and All coming after them. A new mode
    // needs a toggle with the name of its enumerator and an icon in the atlas.
    for (int mode = 0; mode < int(ModeType::All); ++mode) {
        const std::string_view name = EnumName(ModeType(mode));
        EXPECT_TRUE(Item("_mapModeGroup").FindBelow(name)) << "MapFilters.qml lacks " << name;
        EXPECT_FALSE(AtlasManager::GetSprite(GetModeIconPath(ModeType(mode))).empty()) << name;
    }
}

// A search and a filter exclude each other: typing switches the mode off, and choosing a filter
// empties the text field. Switching off the chosen mode or deleting the text leads back to all
// maps.
TEST_F(MapWindow, SearchesOrFilters) {
    WaitForMaps(Everything);
    Click("Main");
    WaitForMaps("Tower, Bridge, Harbour");
    Click("Main");
    WaitForMaps(Everything);
    EXPECT_TRUE(IsOn("all"));
    Click("Main");
    Search("x");
    WaitForMaps("Found x");
    EXPECT_FALSE(IsOn("Main"));
    Search("");
    WaitForMaps(Everything);
    EXPECT_TRUE(IsOn("all"));
    Search("y");
    WaitForMaps("Found y");
    Click("favorites");
    WaitForMaps("Bridge");
    EXPECT_EQ(Input(Item("_inputFieldKeyword")).Get(), "");
}

TEST_F(MapWindow, ForgetsTheSearchWhenItIsLeft) {
    WaitForMaps(Everything);
    Search("x");
    WaitForMaps("Found x");
    // No frame runs between leaving and returning, so the check sees the list before a new answer
    // can fill it. The old result "Found x" must be gone by then.
    LyrithWorldUI::Open(LyrithWorldMenu::DailyPuzzle);
    LyrithWorldUI::Open(LyrithWorldMenu::Maps);
    EXPECT_EQ(ListedMaps(), "") << "the list should be empty until the response arrives";
    WaitForMaps(Everything);
}

TEST_F(MapWindow, RemovesFormerFavouritesFromTheList) {
    WaitForMaps(Everything);
    Click("favorites");
    WaitForMaps("Bridge");
    RunFrames(2);
    // Bridge is the only map listed, so this is its button. The answer to UnfavoriteMap holds a
    // state without favourites, and the filter that is still on then leaves nothing.
    Click("_btnFavorite");
    WaitForMaps("");
}

// The popup is reused from case to case without being closed. The button for bots must therefore
// disappear for Main and come back for Goal, and the number of finishes must not stay from the
// time attack.
TEST_F(MapWindow, OffersOnlyTheRunsThatAMapSupports) {
    const GameObject& popup = UIManager::Instance().GetUI<MapDetailPopupUI>()->Object();
    const auto offers = [&popup](
                            const char* button) { return Widget(*popup.FindBelow(button)).ActiveSelf(); };
    const struct {
        const char *mode, *finishes;
        bool alone, withBots;
    } cases[] = {{"TimeAttack", "0", true, true}, {"Main", "N/A", true, false}, {"Goal", "N/A", false, true}};
    for (const auto& c : cases) {
        MapDetailPopupUI::Open({MapOf("lea", "Tower", c.mode)});
        EXPECT_EQ(offers("_btnPlay"), c.alone) << c.mode;
        EXPECT_EQ(offers("_btnSingleWithBot"), c.withBots) << c.mode;
        EXPECT_EQ(Text(*popup.FindBelow("_txtFinishesCount")).Get(), c.finishes) << c.mode;
    }
}

TEST_F(MapWindow, ClosesTheDetailsDuringTheSearchForAnOfficialRun) {
    backend.On(Calls::Map::GetMap, [](auto&, auto&, auto&) { return Status::OK; });
    UIManager& screens = UIManager::Instance();
    MapDetailPopupUI::Open({MapOf("lea", "Tower", "TimeAttack")});
    const GameObject& button = *screens.GetUI<MapDetailPopupUI>()->Object().FindBelow("_btnPlayOnGameServer");
    // Waits until the topmost item at the middle of the button belongs to the button. Before that,
    // the click would hit whatever lies over it.
    RunUntil([&button] {
        const auto there = ItemsAt(Widget(button).Middle());
        return !there.empty() && there.front()->IsInside(button);
    });
    SimulatedFinger::Mouse().Click(Widget(button));
    EXPECT_FALSE(screens.IsOpenedUI<MapDetailPopupUI>());
    RunUntil([&screens] { return screens.IsOpenedUI<AnnouncementUI>(); });  // matchmaking fails
}

TEST_F(MapWindow, FiltersByTheTagsOfAMap) {
    WaitForMaps(Everything);
    Click("Main");
    MapDetailPopupUI::Open({MapOf("Orvanta", "Harbour")});
    RunFrames(2);
    Widget official;
    // Tags are recognised by their filter setting. Inactive ones are skipped, as a click couldn't
    // reach them.
    for (const Element* each : UIManager::Instance().GetUI<MapDetailPopupUI>()->Object().GetAll<Element>())
        if (const Widget tag(each->Object()); tag.Active() && tag.Setting("filter") == "official")
            official = tag;
    SimulatedFinger::Mouse().Click(official);
    WaitForMaps("Harbour");  // without Meadow, because the filter for races is still on
}

TEST_F(MapWindow, CanBeUsedAfterAFailedRequest) {
    WaitForMaps(Everything);
    fails = true;
    Click("Main");
    RunUntil([] { return UIManager::Instance().IsOpenedUI<AnnouncementUI>(); });
    UIManager::Instance().CloseUI<AnnouncementUI>();
    // The filter for favourites sends a request as well, so the backend has to work again before
    // the next click.
    fails = false;
    Click("favorites");
    WaitForMaps("Bridge");
}

// The screen opens with the details of one map, as after a race on that map.
TEST_F(MapWindow, OpensTheDetailsOfOneMapOnce) {
    WaitForMaps(Everything);
    // The window is already open with the maps, so the test leaves them first and then returns
    // with the id of a map, which consists of creator and name.
    LyrithWorldUI::Open(LyrithWorldMenu::DailyPuzzle);
    LyrithWorldUI::Open(LyrithWorldMenu::Maps, "lea-Tower");
    RunUntil([] { return UIManager::Instance().IsOpenedUI<MapDetailPopupUI>(); });
    const GameObject& popup = UIManager::Instance().GetUI<MapDetailPopupUI>()->Object();
    EXPECT_EQ(Text(*popup.FindBelow("_txtMapName")).Get(), "Tower");
    UIManager::Instance().CloseLastUI();
    // Loads another list that also contains Tower. An id that was kept after the first use would
    // open the popup again here.
    Click("Main");
    WaitForMaps("Tower, Bridge, Harbour");
    EXPECT_FALSE(UIManager::Instance().IsOpenedUI<MapDetailPopupUI>()) << "the details should open only once";
}

// Closing a screen on top of the map window must not bring the frame back. It may return only when
// the map window itself is closed.
TEST_F(Lobby, KeepsTheTopFrameHiddenOverTheMapSearch) {
    backend.On(Calls::Map::ListCommunityMaps, [](auto&, auto&, auto&) { return Status::OK; });
    Enter();
    UIManager& screens = UIManager::Instance();
    const auto hasFrame = [&screens] { return screens.GetUI<TopFrameUI>()->Object().Active(); };
    LyrithWorldUI::Open(LyrithWorldMenu::Maps);
    EXPECT_FALSE(hasFrame());
    screens.OpenUI<SettingUI>();
    screens.CloseUI<SettingUI>();
    EXPECT_FALSE(hasFrame());
    screens.CloseUI<LyrithWorldUI>();
    EXPECT_TRUE(hasFrame());
}

// Two clicks start a race: on the button for maps, and on the Play button of one.
TEST_F(Lobby, StartsRacesOnPublishedMaps) {
    // The backend offers no maps, so the slot that is clicked below comes from the official maps
    // in the game data.
    backend.On(Calls::Map::ListCommunityMaps, [](auto&, auto&, auto&) { return Status::OK; });
    backend.On(Calls::Map::GetDailyPuzzle, [](auto&, auto&, auto& response) {
        *response.mutable_map() = MapOf("Orvanta", "Puzzle");
        response.mutable_expiration()->set_seconds(2'000'000'000);
        return Status::OK;
    });
    Enter();
    Click("_btnLyrithWorld");
    Click("_toggleMaps Maps");
    const GameObject& world = UIManager::Instance().GetUI<LyrithWorldUI>()->Object();
    RunUntil([&world] { return world.GetInChildren<MapSlotUI>(); });
    RunFrames(2);
    SimulatedFinger::Mouse().Click(Widget(*world.GetInChildren<MapSlotUI>()->Object().FindBelow("_btnPlay")));
    RunUntil([] { return OV::CurrentPhase() == GamePhase::Countdown; });
    // A set drops duplicates, so several bots of one difficulty count once and a size of 3 means
    // three different ones. The cast gives null for participants that aren't bots, which leaves
    // them out.
    std::set<BotDifficultyType> bots;
    for (const Participant* participant : PlayerManager::ActivePlayers())
        if (const auto* bot = dynamic_cast<const Bot*>(participant)) bots.insert(bot->Difficulty);
    EXPECT_EQ(bots.size(), 3u) << "there should be a bot of each difficulty";
    // Ends the race and waits for the lobby, so that the test doesn't finish in the middle of a
    // match.
    GameManager::Restart(GameManager::ShutdownReason_ReturnToLobby);
    RunUntil([] { return UIManager::Instance().IsOpenedUI<LobbyUI>(); });
}

}  // namespace
}  // namespace Orvanta
