/*
 * Sends a runner through small levels built in memory and checks what springs, planks, signs,
 * coins and other objects do to him. A test fills a UserLevelData, makes a Course from it, steers
 * with calls such as HoldDirection and PutRunner, and lets time pass with RunTicks or RunSeconds
 * before it looks at the result. Lambdas given to OnHost or OnPeer run against that peer's own
 * game state. The runner starts near x = -5 on ground whose surface is at y = 0, so objects around
 * x = 0 lie to his right. The last test uses a whole TestMatch with bots instead.
 */
#include <gtest/gtest.h>

#include "assets/Assets.h"
#include "collision/Collider.h"
#include "data/buffs/BuffType.h"
#include "data/constants/GameConfigData.h"
#include "data/localization/LocalizationManager.h"
#include "interfaces/Sounds.h"
#include "level/objects/IInteractionObject.h"
#include "level/storage/MapUtils.h"
#include "match/players/AgentManager.h"
#include "objects/templates/Template.h"
#include "show/WorldText.h"
#include "world/level/Course.h"
#include "world/match/TestMatch.h"

namespace Orvanta {
namespace {

TEST(LevelObjects, SpringsThrowRunnersUp) {
    UserLevelData level;
    level.JumpSpringSaves.push_back({{{0, 0}}, 3, 24});
    Course track(level);
    track.HoldDirection(1);
    float highest = 0;
    // The peak is sampled after every tick, because a single look at the end of these 1.5 seconds
    // could find him on his way down. Limits on both sides then catch a throw that is too weak as
    // well as one that is too strong.
    for (int tick = 0; tick < 90; ++tick) {
        track.RunTicks();
        highest = std::max(highest, track.Place().y);
    }
    EXPECT_GT(highest, 4.5f);
    EXPECT_LT(highest, 6.5f);
}

TEST(LevelObjects, PlanksLetRunnersThroughFromBelowAndCarryThem) {
    UserLevelData level;
    // The plank lies in row 2, so its top is at y = 3. He starts below it and can only rest at 3
    // if the jump takes him through and the plank then holds him.
    level.OneWayPlatformSaves.push_back({{{-5, 2}}, 7, 0});
    Course track(level);
    track.Jump();
    track.RunSeconds(1.5f);
    EXPECT_NEAR(track.Place().y, 3, 0.1f);
}

TEST(LevelObjects, TurnedPlanksAreDoorsThatOpenOneWay) {
    // He runs to the right against an upright plank in cell 0. Ending beyond x = 2 means that it
    // let him pass, which has to happen at 270 degrees but not at 90.
    for (const auto& [angle, opens] : {std::pair(90.f, false), std::pair(270.f, true)}) {
        UserLevelData level;
        level.OneWayPlatformSaves.push_back({{{0, 1}}, 3, angle});
        Course track(level);
        track.HoldDirection(1);
        track.RunSeconds(1.5f);
        EXPECT_EQ(track.Place().x > 2, opens) << angle << " degrees, at " << track.Place().x;
    }
    UserLevelData level;
    // At 180 degrees the plank drops him from above but stops him from below. He falls from y = 6
    // to the ground, and the jump afterwards has to stay under y = 2 because the plank in row 3 is
    // over his head.
    level.OneWayPlatformSaves.push_back({{{-5, 3}}, 7, 180});
    Course track(level);
    track.PutRunner({-5, 6});
    track.RunSeconds(1.5f);
    EXPECT_NEAR(track.Place().y, 0, 0.1f) << "expected him to fall through the trapdoor";
    track.Jump();
    float highest = 0;
    for (int i = 0; i < 60; ++i) {
        track.RunTicks(1);
        highest = std::max(highest, track.Place().y);
    }
    EXPECT_LT(highest, 2) << "expected him not to get back up";
}

// Runners can leave a map over a wall or through a hole that its author has overlooked.
TEST(LevelObjects, RunnersWhoFallOutOfTheLevelDie) {
    UserLevelData level;
    level.ModeType = ModeType::TimeAttack;
    level.SuperCoinSaves = {{{{0, 0}}}};
    Course track(level);
    const auto countLivingRunners = [&] { return track.OnHost([] { return AgentManager::AgentsAlive(); }); };
    // There is no ground at x = 40, so he falls from here on. The test leaves the deadly depth
    // open: he only has to be alive after 0.5 seconds and dead after 4.5.
    track.PutRunner({40, 0});
    track.RunSeconds(0.5f);
    EXPECT_EQ(countLivingRunners(), 1) << "expected him to live, as there may be ground further down";
    track.RunSeconds(4);
    EXPECT_EQ(countLivingRunners(), 0) << "at " << track.Place().y;
}

TEST(LevelObjects, ExtendToBothSidesOfTheirCell) {
    const struct {
        int length;
        float first, firstOfPlatform;  // x of the left end; only platforms are centred exactly
    } cases[] = {{1, 10, 10}, {3, 9, 9}, {5, 8, 8}, {4, 9, 8.5f}};
    // An even length can't be centred on a cell. Length 4 at cell 10 starts at 10 - (4 - 1) / 2 =
    // 9 in whole numbers and covers 9 to 13, while a moving platform is centred on 10.5 and covers
    // 8.5 to 12.5. Odd lengths agree: 5 covers 8 to 13 either way.
    for (const auto& c : cases) {
        UserLevelData level;
        level.ConveyorBeltSaves = {{{{10, 4}}, c.length}};
        level.JumpSpringSaves = {{{{10, 8}}, c.length}};
        level.OneWayPlatformSaves = {{{{10, 12}}, c.length}};
        level.MovingPlatformSaves = {{{{10, 16}}, c.length}};
        Course track(level);
        for (const int y : {4, 8, 12, 16}) {
            GameObject& thing = *track.OnHost([&] { return track.Level().GetInteraction({10, y}); });
            const float first = y == 16 ? c.firstOfPlatform : c.first;
            const Bounds bounds = thing.GetInChildren<Collider>()->WorldBounds();
            // Exact comparison is fine here, since all these positions are multiples of one half,
            // which a float holds without rounding.
            EXPECT_EQ(bounds.Min().x, first) << c.length << " long, at " << y;
            EXPECT_EQ(bounds.Max().x, first + float(c.length)) << c.length << " long, at " << y;
            EXPECT_EQ(thing.Find("Model")->Position().x, first + 0.5f)
                << "expected its first piece at its left end, at y = " << y;
        }
    }
}

TEST(LevelObjects, ReappearAfterTheyWereTaken) {
    UserLevelData level;
    level.LifeOrbSaves.push_back({{{-2, 0}}});
    level.ItemBoxSaves.push_back({{{-1, 0}}});
    Course track(level);
    const auto hasBox = [&] {
        return track.OnHost([&] {
            return track.Level().GetInteraction({-1, 0})->Find("Model")->ActiveSelf();
        });
    };
    // Low health leaves the orb something to restore, so that taking it shows up as a rise above
    // 10.
    track.OnHost([&] { track.Hero().CurrentHp = 10; });
    track.HoldDirection(1);
    track.RunSeconds(1);
    const float healed = track.Hero().CurrentHp;
    EXPECT_GT(healed, 10);
    EXPECT_FALSE(hasBox());
    // He still holds right, so moving him back is enough to send him over both cells again.
    // Unchanged health shows that the orb needs longer than this to return.
    track.PutRunner({-5, 0});
    track.RunSeconds(1);
    EXPECT_EQ(track.Hero().CurrentHp, healed) << "expected no second orb";
    // Without this he would keep running to the right through the whole nine seconds of waiting.
    track.HoldDirection(0);
    track.RunSeconds(9);
    track.PutRunner({-5, 0});
    track.HoldDirection(1);
    track.RunSeconds(1);
    EXPECT_GT(track.Hero().CurrentHp, healed);
    EXPECT_TRUE(hasBox()) << "expected the box to stay, because he has an item";
}

TEST(LevelObjects, GiveTheirBuffsToRunners) {
    const struct {
        const char* what;
        // Puts the tested object into an otherwise empty level at cell -2, right in his way.
        std::function<void(UserLevelData&)> place;
        BuffType buff;
    } cases[] = {
        {"crate",
            [](UserLevelData& level) {
                level.BoxObstacleSaves.push_back({{{-2, 0}}});
            },
            BuffType::Stumble},
        {"burr",
            [](UserLevelData& level) {
                level.DamageBlockSaves.push_back({{{-2, 0}}, 25, 1, 0});
            },
            BuffType::KnockBack},
        {"pad",
            [](UserLevelData& level) {
                level.SmallBoostPadSaves.push_back({{{-2, 0}}, 180});
            },
            BuffType::WindBoost},
    };
    for (const auto& c : cases) {
        UserLevelData level;
        c.place(level);
        Course track(level);
        track.HoldDirection(1);
        bool hasBuff = false;
        for (int tick = 0; tick < 90; ++tick) {
            track.RunTicks();
            // A buff may be over before the 90 ticks are, so the flag keeps the first sighting
            // instead of the last state.
            hasBuff |= track.OnHost([&] { return track.Hero().HasNetworkBuff(c.buff); });
        }
        EXPECT_TRUE(hasBuff) << c.what;
    }
}

TEST(LevelObjects, CoinsAreEachCountedOnceHoweverManyThereAre) {
    constexpr int CoinCount = 300;
    UserLevelData level;
    level.ModeType = ModeType::Goal;  // one runner is enough in this mode
    // Fills ten rows of 30 cells, from x = -15 to 14. Coin 47, for example, goes to x = 47 % 30 -
    // 15 = 2 and y = 47 / 30 = 1.
    for (int i = 0; i < CoinCount; ++i) level.SuperCoinSaves.push_back({{{i % 30 - 15, i / 30}}});
    Course track(level, 1);
    EXPECT_LE(track.OnHost([] { return DataManager::GameConfig->LevelEditorInteractionLimit; }),
        int(MaxSharedObjects))
        << "players shouldn't be able to build more objects than peers can share";
    const PlayerRef player = track.Hero().GetPlayerRef();
    // The coins are counted on the player object, so the host spawns one under the runner's own
    // PlayerRef before he takes the first coin.
    track.OnHost([&] {
        track.Session().Host().Spawn("templates/game_manager");
        track.Session().Host().Spawn("templates/player", {}, {}, player);
    });
    for (const UserSuperCoinSave& coin : level.SuperCoinSaves) {
        track.PutRunner({float(coin.Grid.X) + 0.5f, float(coin.Grid.Y)});
        track.RunTicks(2);
    }
    // Gives the last counts time to reach the client. Exactly 300 on both peers rules out missed
    // coins as well as coins counted twice.
    track.RunSeconds(1);
    for (const int peer : {0, 1})
        EXPECT_EQ(track.OnPeer(peer, [&] { return int(PlayerManager::Get(player)->SuperCoin); }), CoinCount)
            << "peer " << peer;
}

// Each peer plays the notes of the runners that it shows.
TEST(LevelObjects, XylophonesPlayANoteForEachStep) {
    // Stands in for the sound output and keeps the pitch of each note. It is declared before the
    // course and so outlives it, which matters as long as the course can still play into it.
    struct SoundRecorder : SoundInterface {
        int Play(SoundId sound, GameObject&, SameClipPlayType, float pitch) override {
            if (sound.Id == 65) Pitches.push_back(pitch);
            return -1;
        }
        std::vector<float> Pitches;
    } recorded;
    // Level 28 has pitch 1, and seven levels make an octave: 35 gives 2 and 21 gives 0.5. The
    // range ends four octaves away on either side, at 1/16 and 16, which is where -5 and INT_MAX
    // have to stop.
    const std::pair<int, float> notes[] = {
        {28, 1}, {30, 1.25f}, {34, 1.875f}, {35, 2}, {21, 0.5f}, {-5, 0.0625f}, {INT_MAX, 16}};
    UserLevelData level;
    // The blocks lie one row below his feet, from x = -3 to 3, so running right plays them in the
    // order of the array.
    for (int i = 0; i < int(std::size(notes)); ++i)
        level.SoundBlockSaves.push_back({{{-3 + i, -1}}, notes[i].first});
    Course track(level, 1);
    track.Session().OnClient(0, [&] { Sounds.Plug(recorded); });
    track.HoldDirection(1);
    track.RunSeconds(1.5f);
    // A missing or repeated note has to end the test here, because the loop below indexes both
    // lists by the same number.
    ASSERT_EQ(recorded.Pitches.size(), std::size(notes));
    for (size_t i = 0; i < std::size(notes); ++i)
        EXPECT_FLOAT_EQ(recorded.Pitches[i], notes[i].second) << "level " << notes[i].first;
}

TEST(LevelObjects, SoundTheSameOnHostAndClientWhenTheyHurt) {
    struct SoundRecorder : SoundInterface {
        int Play(SoundId sound, Vector3, SameClipPlayType) override {
            HurtSounds += sound.Name == SoundName::Hurt;
            return -1;
        }
        int HurtSounds = 0;
    } recorded[2];
    UserLevelData level;
    level.DamageBlockSaves = {{{{0, 0}}, 25, 1, 0}};
    Course track(level, 1, {.Delay = 0.05});
    for (int peer = 0; peer < 2; ++peer) track.OnPeer(peer, [&] { Sounds.Plug(recorded[peer]); });
    track.HoldDirection(1);
    track.RunSeconds(1);
    // Two silent peers would also agree, so the host must have heard at least one sound for the
    // next comparison to mean something.
    EXPECT_GT(recorded[0].HurtSounds, 0);
    EXPECT_EQ(recorded[1].HurtSounds, recorded[0].HurtSounds);
}

TEST(LevelObjects, SignsOpenForNearbyRunners) {
    UserLevelData level;
    level.TextBoxBlockSaves = {{{{25, 0}}, "Run!", 0, false}, {{{15, 0}}, "Always", 0, true}};
    Course track(level);
    const auto isOpen = [&](int x) {
        return track.OnHost([&] {
            return track.Level().GetInteraction({x, 0})->Find("Board")->ActiveSelf();
        });
    };
    EXPECT_FALSE(isOpen(25));
    EXPECT_TRUE(isOpen(15));
    // From x = 16 the sign at 25 is nine cells ahead. Once he is gone it has to be open after 0.9
    // seconds and closed after 1.9, so the delay may lie anywhere between.
    track.PutRunner({16, 0});
    track.RunSeconds(0.2f);
    EXPECT_TRUE(isOpen(25)) << "expected the sign to open while it is ahead of him";
    track.PutRunner({-5, 0});
    track.RunSeconds(0.9f);
    EXPECT_TRUE(isOpen(25)) << "expected the sign to stay open for a moment";
    track.RunSeconds(1);
    EXPECT_FALSE(isOpen(25));
}

TEST(LevelObjects, SignsUseThePlayersLanguage) {
    UserLevelData level;
    level.TextBoxBlockSaves = {
        {{{5, 0}}, "sign_back_door", 0, false}, {{{15, 0}}, "the_secret of my_map", 0, false}};
    std::string korean;
    // Each of these characters takes three bytes in UTF-8. A limit of 200 bytes would cut the text
    // after 66 characters and in the middle of the next, while a limit of 200 characters drops
    // just the one appended below.
    for (int i = 0; i < 200; ++i) korean += "달";
    level.TextBoxBlockSaves.push_back({{{25, 0}}, korean + "려", 0, false});
    Course track(level);
    const auto textOfSign = [&](int x) {
        return track.OnHost([&] {
            return track.Level()
                .GetInteraction({x, 0})
                ->Find("Board")
                ->GetInChildren<WorldText>(Inactive::Include)
                ->Text;
        });
    };
    // The signs were made before the language is chosen, so they have to follow a later change
    // too. The text that is no key has to appear as written in both languages.
    for (const LocaleType language : {LocaleType::KO_KR, LocaleType::EN_US}) {
        const std::string text = track.OnHost([&] {
            LocalizationManager::SelectLocale(language);
            return LocalizationManager::Get("sign_back_door");
        });
        EXPECT_EQ(textOfSign(5), text);
        // Would fail if the lookup merely handed back the key, which the comparison above can't
        // tell from a translation.
        EXPECT_NE(textOfSign(5), "sign_back_door");
        EXPECT_EQ(textOfSign(15), "the_secret of my_map");
        EXPECT_EQ(textOfSign(25), korean) << "expected 200 whole characters";
    }
}

TEST(LevelObjects, ItemBoxesShowTheItemThatTheMapPutsIntoThem) {
    UserLevelData level;
    const std::pair<int, const char*> items[] = {{0, ""}, {20002, "icon/item_fireball"}, {-7, ""}};
    // The remainder serves as the cell: 0, 20002 % 10 = 2, and -7, since a remainder in C++ keeps
    // the sign of the dividend. The lookup below repeats the same formula.
    for (const auto& [id, icon] : items) level.ItemBoxSaves.push_back({{{id % 10, 0}}, id});
    Course track(level);
    for (const auto& [id, icon] : items) {
        const WorldText& shown = *track.OnHost([&] {
            return track.Level().GetInteraction({id % 10, 0})->GetInChildren<WorldText>(Inactive::Include);
        });
        EXPECT_EQ(shown.Picture, icon);
        EXPECT_EQ(shown.Active(), *icon != 0);
    }
}

TEST(LevelObjects, InstantBoostsPushRunnersAlongTheirArrow) {
    Course track(UserLevelData{});
    track.OnHost([] {
        // Made from its template rather than from level data, so SetUserData has to supply what
        // the save would. It sits one cell ahead of the runner's start.
        GameObject& boost = Assets().Load<Template>("templates/level/instant_boost")->Create({-4, 0.5f});
        boost.Get<IFromInteractionSave<UserInstantBoostSave>>()->SetUserData({{}, 0});
    });
    track.HoldDirection(1);
    track.RunTicks(20);
    // He holds right, so a velocity this far to the left can only come from the boost.
    EXPECT_LT(track.Hero().Velocity().x, -13);
}

TEST(LevelObjects, SuperCoinsCountForTheirFinder) {
    TestMatch match({.Map = "Prank House", .Bots = 3, .Clients = 1});
    match.EnterPhase(GamePhase::Running);
    const auto coins = [] { return int(PlayerManager::Get(TestMatch::BotRef(0))->SuperCoin); };
    const auto place = match.OnHost([&] {
        const UserLevelData map =
            MapUtils::LoadLocalMapFile(MapUtils::MapLocalPath("Orvanta", "Prank House") + ".lm").Result();
        // Takes the place from the map file itself, so the test follows the map if its coin moves.
        // Without any coin, at(0) throws.
        const Grid cell = map.SuperCoinSaves.at(0).Grid;
        return Vector3{float(cell.X) + 0.5f, float(cell.Y)};
    });
    match.OnHost([&] { AgentManager::Get(TestMatch::BotRef(0))->Object().SetPosition(place); });
    match.RunSeconds(0.5f);
    EXPECT_EQ(match.OnHost(coins), 1);
    EXPECT_EQ(match.OnClient(0, coins), 1);

    // The finder dies and the second bot takes his place in the same call, so no tick passes in
    // between.
    match.OnHost([&] {
        AgentManager::Get(TestMatch::BotRef(0))->OnDead();
        AgentManager::Get(TestMatch::BotRef(1))->Object().SetPosition(place);
    });
    match.RunSeconds(0.5f);
    EXPECT_EQ(match.OnHost([] { return int(PlayerManager::Get(TestMatch::BotRef(1))->SuperCoin); }), 0)
        << "expected the coin to be gone after its finder's death";
}

}  // namespace
}  // namespace Orvanta
