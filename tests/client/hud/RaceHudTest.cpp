/*
 * Runs races in a test window and compares what the HUD shows with the state of the simulation.
 * The fixture loads the data, starts a race with a fixed seed and waits until the player's own
 * runner can be controlled. The tests then change positions, lives or skins or trigger an event,
 * usually run some frames so that the HUD can follow, and read its widgets by screen class and
 * path. The last two tests call static functions of the off-screen indicator directly and need no
 * window.
 */
#include <set>

#include "core/Text.h"
#include "data/DataManager.h"
#include "data/heroes/CharacterSkinData.h"
#include "hud/level/OffScreenCharacterIndicator.h"
#include "hud/level/WorldEffectTextUI.h"
#include "interfaces/ScreenEffects.h"
#include "level/spawner/OVSpawnPoint.h"
#include "match/FeverTimeEvent.h"
#include "match/hud/HudEvents.h"
#include "match/hud/WorldEffectTextUIEvent.h"
#include "match/phases/GamePhaseChangedEvent.h"
#include "match/players/AgentManager.h"
#include "match/players/Player.h"
#include "match/players/PlayerManager.h"
#include "match/zone/DeadZoneController.h"
#include "objects/Scenes.h"
#include "presentation/AtlasManager.h"
#include "presentation/IBaseUI.h"
#include "presentation/UIManager.h"
#include "program/RaceLoop.h"
#include "simulation/OV.h"
#include "simulation/hero/OVHeroController.h"
#include "support/TestWindow.h"

namespace Orvanta {
namespace {

// Returns an item of a visible screen; empty if there is none.
Widget Find(std::string_view screen, std::string_view path) {
    // The first screen of this class that has the path wins; one without it is passed over.
    for (const IBaseUI* each : LoadedScenes().GetAll<IBaseUI>())
        if (each->ClassName() == screen)
            if (const GameObject* item = each->Object().Find(path)) return Widget(*item);
    return {};
}

// An empty widget gives "no text", so a missing item appears as a failed comparison instead of an
// access to an object that isn't there.
std::string Read(const Widget& text) {
    return text ? Text(text.Object()).Get() : "no text";
}

// A race in a window. Its runners can't be controlled, so they stay where the test puts them.
class RaceHud : public TestWindow {
protected:
    RaceHud() {
        DataManager::Load();
        _races.emplace(MatchChoice{.Seed = 1});
        const auto begins = [] {
            // The pointer is tested before the flag is read, so frames without an own runner count
            // as not begun.
            return *OVHeroController::Local && (*OVHeroController::Local)->Controllable;
        };
        // The limit of 1200 frames keeps a race that doesn't begin from hanging the test.
        for (int i = 0; i < 1200 && !begins(); ++i) RunFrames(1);
        // The wait above ends when the race sets this flag for the own runner, so it can be
        // cleared only afterwards.
        for (OVHeroController* runner : AgentManager::AllAgents()) runner->Controllable = false;
        RunFrames(1);
    }

    // Local holds a pointer, hence two dereferences. It must not be null, so call this only while
    // the own runner exists.
    static OVHeroController& OwnRunner() { return **OVHeroController::Local; }

private:
    // Optional, so that the race is created in the constructor's body, after the data is loaded.
    std::optional<RaceLoop> _races;
};

TEST_F(RaceHud, ListsTheRunnersByTheirLives) {
    // Looks the entry up anew on each call, so the same place can be read before and after the
    // list is reordered.
    const auto at = [](size_t place, std::string_view item) {
        const Widget entries = Find("TopBarUI", "_canvas/_racePositionUI");
        return Widget(*entries.Object().Children().at(place)->Find(item));
    };
    const Participant& loser = *PlayerManager::ActivePlayers().front();
    EXPECT_EQ(Read(at(0, "_textPlayerName")), std::string(loser.PlayerName));
    EXPECT_FALSE(at(0, "_playerFail").ActiveSelf());

    AgentManager::Get(loser.GetPlayerRef())->OnDead();
    RunFrames(120);
    // Places count from 0, so with four runners the loser moves from place 0 to place 3, and one
    // without the fail mark takes the first place.
    EXPECT_EQ(Read(at(3, "_textPlayerName")), std::string(loser.PlayerName));
    EXPECT_TRUE(at(3, "_playerFail").ActiveSelf());
    EXPECT_FALSE(at(0, "_playerFail").ActiveSelf());
}

TEST_F(RaceHud, ShowsTheSecondsToLiveInTheDeadZone) {
    const DeadZoneController& zone = **DeadZoneController::Instance;
    const auto item = [](const char* name) { return Find("DeadZoneUI", Format("_deadZoneRoot/{0}", name)); };
    EXPECT_EQ(Read(item("_clock/_secondsUntil")), "20");
    EXPECT_FALSE(item("_wayOut").Active());

    // Three times the safe distance to the left of the centre, which is outside the safe area on
    // that side only.
    OwnRunner().Object().SetPosition(zone.Center() - Vector3{zone.SafeDistance().x * 3, 0});
    RunFrames(2);
    EXPECT_TRUE(item("_wayOut").Active());
    EXPECT_EQ(Read(item("_wayOut/_arrow/_secondsToLive")), "10");
    EXPECT_EQ(item("_deadZoneMaskImage").Setting("fromLeft"), "1")
        << "the dead zone should come from the left";
    EXPECT_EQ(item("_deadZoneMaskImage").Setting("fromRight"), "0");
}

TEST_F(RaceHud, SwitchesOffObjectsWithTheirRulesForDebugging) {
    const DeadZoneController& zone = **DeadZoneController::Instance;
    OwnRunner().Object().SetPosition(zone.Center() - Vector3{zone.SafeDistance().x * 3, 0});
    // Runs 20 frames and tells whether health was lost in them, so each call also advances the
    // race.
    const auto isHurt = [this] {
        const float before = OwnRunner().CurrentHp;
        RunFrames(20);
        return OwnRunner().CurrentHp < before;
    };
    const Widget list = Find("DebugUI", "_objects");
    list.SetActive(true);
    // The label contains the current state, so each press must name the state before it: "(True)
    // DeadZone" switches off, and the label then reads "(False) DeadZone". A label that isn't
    // found fails the test instead of being ignored.
    const auto press = [&](std::string_view label) {
        for (GameObject* slot : list.Object().Find("_list")->Children())
            if (Read(Widget(*slot->FindBelow("_text"))) == label)
                return Button(*slot->FindBelow("_button")).Clicked().Call();
        ADD_FAILURE() << label;
    };
    EXPECT_TRUE(isHurt());
    press("(True) DeadZone");
    EXPECT_FALSE(isHurt());
    press("(False) DeadZone");
    EXPECT_TRUE(isHurt());
}

TEST_F(RaceHud, ShowsABuffsEffectUntilItEndsOrTheRunnerDies) {
    // Effects are counted by their views: the mark and the darkness add two, and switching off the
    // mark leaves one.
    const auto shown = [] { return LoadedScenes().GetAll<View>().size(); };
    const size_t before = shown();
    GameObject* mark = ScreenEffects->ShowAboveHead("ui/silence", OwnRunner());
    // A Ref, unlike the plain pointer above, can still be tested after its object is destroyed.
    // The last expectation relies on this.
    const Ref<GameObject> darkness = ScreenEffects->Blind("ui/blind", OwnRunner(), 0);
    RunFrames(2);
    EXPECT_EQ(shown(), before + 2);
    mark->SetActive(false);
    RunFrames(2);
    EXPECT_EQ(shown(), before + 1);
    OwnRunner().OnDead();
    RunFrames(2);
    EXPECT_FALSE(darkness);
}

TEST_F(RaceHud, AnnouncesNoDuelWhenAllAreOutAtOnce) {
    // With a single life left, the next death takes a runner out of the race.
    for (Participant* player : PlayerManager::ActivePlayers()) player->Life = 1;
    // Iterates over a copy, because a death removes the runner from the list of agents while the
    // loop runs.
    for (OVHeroController* runner : std::vector(AgentManager::AllAgents())) runner->OnDead();
    RunFrames(300);
    EXPECT_FALSE(Find("FeverTimeUI", "_banner").Active());
}

TEST_F(RaceHud, MarksOthersWithTheSkinsThatTheyWear) {
    // Multisets, because two runners may have the same portrait. With plain sets, a missing mark
    // could then go unnoticed.
    std::multiset<std::string> worn, marked;
    for (const OVHeroController* runner : AgentManager::AllAgents()) {
        if (runner == &OwnRunner()) continue;
        // The skin belongs to the runner's own data: for a DataID of 3 it is 3 * 100 + 2 = 302.
        const int skin = runner->DataID * 100 + 2;
        PlayerManager::Get(runner->GetPlayerRef())->SkinID = skin;
        worn.insert(AtlasManager::GetSprite(DataManager::GetSkin(skin, runner->DataID)->PortraitPath));
        // Far enough to the right to be off the screen, where a runner gets a mark.
        runner->Object().SetPosition(OwnRunner().Object().Position() + Vector3{60, 0});
    }
    RunFrames(2);
    for (const auto* mark : LoadedScenes().GetAll<OffScreenCharacterIndicator>())
        marked.insert(Image(*mark->Object().Find("_icon")).Get());
    EXPECT_EQ(marked, worn);
    // Two empty sets would be equal as well, so the number of other runners is checked too.
    EXPECT_EQ(marked.size(), 3u);
}

TEST_F(RaceHud, ShowsTheDirectionOfTheRaceToRunnersWhoFaceBackwards) {
    const Widget arrows = Find("DirectionGuideUI", "_image");
    std::set<std::string> directions;
    for (const OVSpawnPoint* start : LoadedScenes().GetAll<OVSpawnPoint>()) {
        const GameObject& point = *start->ChildPoints.front();
        const float direction = point.Forward().x;
        // Turns the runner against the start: where the point looks to the right (x = 1), the
        // runner looks to the left.
        OwnRunner().Object().SetPose(point.Position(), Quaternion::Look({-direction, 0}));
        DirectionGuideUIEvent::Trigger();
        RunFrames(2);
        EXPECT_TRUE(arrows.Active());
        EXPECT_EQ(arrows.Setting("forward"), direction < 0 ? "-1" : "1");
        directions.insert(arrows.Setting("forward"));
    }
    // If all starts had the same direction, arrows that can't turn would pass the loop.
    EXPECT_EQ(directions.size(), 2u) << "the map should have starts in both directions";
}

TEST_F(RaceHud, DoesntCoverButtonsWithIndicatorsOfOtherRunners) {
    UIManager::Instance().OpenUI("RestartUI");
    // All others get the same position beyond the left edge, so their marks compete for the same
    // place on the screen.
    for (const OVHeroController* runner : AgentManager::AllAgents())
        if (runner != &OwnRunner())
            runner->Object().SetPosition(OwnRunner().Object().Position() - Vector3{60, 0});
    RunFrames(30);
    const Widget button = Find("RestartUI", "_btnRestart");
    ASSERT_TRUE(button.Active());
    int marks = 0;
    for (const auto* mark : LoadedScenes().GetAll<OffScreenCharacterIndicator>()) {
        const Vector2 distance = mark->Self().Middle() - button.Middle();
        // Two rectangles are apart if, on at least one axis, their centres are half the sum of
        // their sizes away from each other. For widths of 100 and 200, that is 150.
        const Vector2 minDistance = (mark->Self().Size() + button.Size()) * 0.5f;
        EXPECT_TRUE(std::abs(distance.x) >= minDistance.x || std::abs(distance.y) >= minDistance.y)
            << ToText(distance);
        ++marks;
    }
    EXPECT_EQ(marks, 3);
}

TEST_F(RaceHud, ShowsEffectTextsWithoutOverlap) {
    const Vector3 position = OwnRunner().Object().Position();
    // The remainder gives the heights 0, 1 and 2 again and again, so eight texts ask for just
    // three places: three texts each at 0 and 1, two at 2. Even these places are closer together
    // than the distance required below.
    for (int box = 0; box < 8; ++box)
        WorldEffectTextUIEvent::Trigger(WorldEffectTextUIEvent::E::Show,
            position + Vector3{0, float(box % 3)}, "Break!", {1, 0, 0, 1}, 1);
    std::vector<float> heights;
    for (const WorldEffectTextUI* text : LoadedScenes().GetAll<WorldEffectTextUI>())
        if (text->Self().ActiveSelf()) heights.push_back(text->WorldPosition().y);
    // In sorted order, comparing neighbours is enough to cover all pairs.
    std::ranges::sort(heights);
    // Not all eight texts have to be visible, but with fewer than two the loop below would compare
    // nothing.
    EXPECT_GE(heights.size(), 3u);
    for (size_t i = 1; i < heights.size(); ++i) EXPECT_GT(heights[i] - heights[i - 1], 1.1f);
}

TEST_F(RaceHud, ShowsNoDeathsOfTheLastRoundInTheCountdown) {
    const auto isTextShown = [] {
        const auto isShown = [](const WorldEffectTextUI* text) { return text->Self().ActiveSelf(); };
        return std::ranges::any_of(LoadedScenes().GetAll<WorldEffectTextUI>(), isShown);
    };
    // The player's own runner dies first. Otherwise, its removal after the round would hide all texts.
    OwnRunner().OnDead();
    RunFrames(5);
    // A copy, since the deaths below change the list. The own runner has already left it, so three
    // remain.
    std::vector<OVHeroController*> losers = AgentManager::AllAgents();
    ASSERT_EQ(losers.size(), 3u);
    // The runner who is left over survives, which ends the round and leads to the countdown.
    losers.pop_back();
    for (OVHeroController* runner : losers) runner->OnDead();
    RunFrames(5);
    // Makes sure that there is a text to hide; otherwise the last expectation would prove nothing.
    EXPECT_TRUE(isTextShown());
    const auto countsDown = [] { return OV::CurrentPhase() == GamePhase::Countdown; };
    for (int i = 0; i < 300 && !countsDown(); ++i) RunFrames(1);
    ASSERT_TRUE(countsDown());
    RunFrames(2);
    EXPECT_FALSE(isTextShown());
}

TEST_F(RaceHud, EndsFeverTimeInTheCountdownOnClientsThatHaveMissedTheRoundResult) {
    const auto isBannerShown = [] { return Find("FeverTimeUI", "_banner").ActiveSelf(); };
    // No round result is sent in this test, so the phase change alone has to end fever time.
    FeverTimeEvent::Trigger(FeverTimeEvent::E::On);
    for (int i = 0; i < 600 && !isBannerShown(); ++i) RunFrames(1);
    ASSERT_TRUE(isBannerShown());
    GamePhaseChangedEvent::Trigger(GamePhase::Countdown);
    // No frame runs after the event, so the banner must be hidden while the event is handled.
    EXPECT_FALSE(isBannerShown());
}

TEST_F(RaceHud, OffersOtherRunnersOnlyIfThePlayerHasMore) {
    Player& player = dynamic_cast<Player&>(*PlayerManager::Local());
    player.HeroID = 1;
    player.HasBattlePass = true;  // shows three runners
    // Besides runner 1, these are just enough for the three places, so there is nothing to
    // exchange them for until runner 5 is added below.
    for (const int hero : {2, 3, 4}) player.PlayerHeroes.Set(size_t(hero), {hero, 1, 0});
    OwnRunner().OnDead();
    RunFrames(60);
    const auto enabledButtons = [] {
        int count = 0;
        const GameObject& popup = Find("RunnerSwitchingUI", "_runnerSwitchingPopup").Object();
        for (const char* button : {"_btnAllReset", "_btnReset"})
            count += Button(*popup.FindBelow(button)).Interactable();
        return count;
    };
    EXPECT_EQ(enabledButtons(), 0);
    player.PlayerHeroes.Set(5, {5, 1, 0});
    player.RunnerSwitchingResetCount = 1;  // updates the screen
    RunFrames(2);
    EXPECT_EQ(enabledButtons(), 2);
}

TEST(OffScreenIndicator, IsAtTheEdgeInTheDirectionOfTheRunner) {
    // The direction is stretched until it meets the first edge. {-16, -4.5} meets the left one:
    // 816 / 16 = 51, and -4.5 * 51 = -229.5. {3, -3} meets the bottom one first, with 459 / 3 =
    // 153. A zero direction has no edge and stays in the middle.
    const struct {
        Vector2 direction, position;
    } cases[] = {
        {{5, 0}, {816, 0}},
        {{-5, 0}, {-816, 0}},
        {{0, -5}, {0, -459}},
        {{0, 5}, {0, 270}},  // below the bar at the top of the screen
        {{3, -3}, {459, -459}},
        {{-16, -4.5f}, {-816, -229.5f}},
        {{}, {}},
    };
    for (const auto& c : cases) {
        const Vector2 position = OffScreenCharacterIndicator::GetIndicatorPosition(c.direction);
        EXPECT_NEAR((position - c.position).Length(), 0, 0.1)
            << ToText(c.direction) << " " << ToText(position);
    }
}

TEST(OffScreenIndicator, CoversNeitherButtonsNorOtherIndicators) {
    // Both areas are at x = 1700, with too little room between them for an indicator. So a point
    // at 250 has to pass both and ends at 540, like one that starts at 460.
    const std::vector<CoveredArea> coveredAreas{{{1700, 200}, {200, 200}}, {{1700, 420}, {120, 120}}};
    const struct {
        Vector2 preferred, expected;
    } cases[] = {
        {{1700, 700}, {1700, 700}},  // this position is free
        {{1700, 460}, {1700, 540}},  // moved above another indicator
        {{1700, 250}, {1700, 540}},  // moved above both, because below the button it would leave the screen
        {{400, 200}, {400, 200}},    // the position beside both is free
    };
    for (const auto& c : cases) {
        const Vector2 found = OffScreenCharacterIndicator::FindFreePoint(c.preferred, coveredAreas);
        EXPECT_NEAR((found - c.expected).Length(), 0, 10) << ToText(c.preferred) << " " << ToText(found);
    }
}

}  // namespace
}  // namespace Orvanta
