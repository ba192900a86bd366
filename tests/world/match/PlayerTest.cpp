/*
 * Checks what a Player on the host accepts from its client and which runners it is offered after a
 * death. Heroes, decks and profiles arrive from the client and are checked or corrected on the
 * host; on a game server, the backend's list takes their place. The sessions load the data on all
 * peers, join, and then spawn the player template for a participant. Profiles need some ticks to
 * arrive, so the tests run the session before they look at the player.
 */
#include "match/players/Player.h"

#include <gtest/gtest.h>

#include <set>

#include "core/Text.h"
#include "data/DataManager.h"
#include "data/heroes/HeroData.h"
#include "data/heroes/HeroLevelData.h"
#include "data/items/ItemData.h"
#include "interfaces/GameServer.h"
#include "match/TestMatch.h"
#include "match/players/PlayerManager.h"
#include "match/spawning/OVHeroSpawnEvent.h"
#include "scenes/GameSceneManager.h"
#include "simulation/OV.h"
#include "simulation/movement/OVNetworkCharacterController.h"
#include "support/TestSession.h"

namespace Orvanta {
namespace {

// A client can send invalid choices, and can send them at any time.
TEST(Player, AcceptsOnlyValidHeroesAndDecks) {
    TestSession session(1);
    session.OnAll([] { DataManager::Load(); });
    session.Join();
    session.OnHost([&] {
        // Index 0 of the session's players is the host, so index 1 is the first client.
        Player& player = *session.Host()
                              .Spawn("templates/player", {}, {}, session.Host().Players()[1])
                              ->Object()
                              .Get<Player>();
        const int dozavi = DataManager::AllHeroes().front().ID;
        // Belongs to the first hero, so it is an invalid choice for the other one below.
        const int skin = DataManager::GetHero(dozavi)->DefaultSkin;
        const int other = (*std::next(DataManager::AllHeroes().begin())).ID;
        EXPECT_EQ(player.HeroID, dozavi) << "expected a default hero before the client has sent one";
        player.LobbyHeroUpdate(other, skin);
        EXPECT_EQ(player.HeroID, other);
        EXPECT_EQ(player.SkinID, DataManager::GetHero(other)->DefaultSkin)
            << "expected the default skin, because the other is another hero's";
        // An unknown hero doesn't keep the previous choice but leads back to the default hero.
        player.LobbyHeroUpdate(-1, 0);
        EXPECT_EQ(player.HeroID, dozavi);

        const int item = DataManager::Items->begin()->first;
        const std::vector<DeckItemNetworkStruct> good{{item, true, 1, 1, 1}};
        // An unknown item, a negative level, and a valid item listed twice. Each spoils the whole
        // deck: even the first slot stays empty.
        for (const auto& bad : std::vector<std::vector<DeckItemNetworkStruct>>{
                 {{-5, true, 1, 1, 1}}, {{item, true, 1, -1, 1}}, {good[0], good[0]}}) {
            player.LobbyDeckUpdate(bad);
            EXPECT_EQ(player.DeckItems[0].ItemId, 0);
        }
        player.LobbyDeckUpdate(good);
        EXPECT_EQ(player.DeckItems[0].ItemId, item);

        // From here on the race has begun. The hero and the deck sent below are valid, so they can
        // be refused only because of the scene.
        GameSceneManager::SetCurrentSceneType(SceneType::IN_GAME);
        player.LobbyHeroUpdate(other, 0);
        player.LobbyDeckUpdate({{item, true, 1, 5, 1}});
        EXPECT_EQ(player.HeroID, dozavi) << "expected no change during a race";
        EXPECT_EQ(player.DeckItems[0].Level, 1);
    });
}

TEST(Player, HasTheProfileOfItsAccount) {
    struct KimsAccount final : AccountInterface {
        AccountProfile Profile() override {
            AccountProfile kim{.Uid = "kim:laptop"};
            kim.SpawnArgs = {.PlayerName = "Kim", .Mmr = 88.5f, .Ranked = true, .HeroID = 2, .HeroLevel = 3};
            for (int hero = 1; hero <= 8; ++hero) kim.Heroes.push_back({hero, 1, 0});
            return kim;
        }
    } account;
    TestSession session(1);
    session.OnAll([] { DataManager::Load(); });
    session.Join();
    // Plugged in before the player is spawned, so that the first profile the client sends is
    // already Kim's.
    session.OnClient(0, [&] { Account.Plug(account); });
    session.OnHost([&] { session.Host().Spawn("templates/player", {}, {}, session.Host().Players()[1]); });
    session.RunTicks(30);
    session.OnHost([&] {
        const Player& kim = *session.Get<Player>();
        EXPECT_EQ(kim.Uid, "kim:laptop");
        EXPECT_EQ(kim.PlayerName, "Kim");
        EXPECT_EQ(kim.Mmr, 88.5f);
        EXPECT_TRUE(kim.Ranked);
        EXPECT_EQ(kim.HeroID, 2);
        EXPECT_EQ(kim.HeroLevel, 3);
        // The sixth of the eight heroes, which shows that the list isn't cut off after the first
        // few.
        EXPECT_NE(kim.PlayerHeroes[5].HeroID, 0);
    });
}

// On a game server, the backend decides who may play, and with which runner and deck. What the client sends
// doesn't count.
TEST(Player, HasTheProfileOfTheBackendOnAGameServer) {
    // Claims another name, rating, hero and level than the backend gives below, so that each value
    // taken from the client would show.
    struct KimsAccount final : AccountInterface {
        AccountProfile Profile() override {
            AccountProfile kim{.Uid = Uid};
            kim.SpawnArgs = {.PlayerName = "The King", .Mmr = 999, .HeroID = 2, .HeroLevel = 20};
            return kim;
        }
        std::string Uid;
    } account;
    // Lives outside the loop, because Players hands out a pointer to its list and both sessions
    // use it.
    struct Backend final : GameServerInterface {
        const std::vector<AccountProfile>* Players() override { return &Invited; }
        std::vector<AccountProfile> Invited{{.Uid = "kim:laptop"}};
    } backend;
    backend.Invited[0].SpawnArgs = {.PlayerName = "Kim", .Mmr = 7, .HeroID = 1, .HeroLevel = 3};
    // Needs the loaded items, so it runs on the host after DataManager::Load. In the second round
    // the deck already has eight items and stays as it is.
    const auto fillDeckWithEightItems = [&backend] {
        for (const auto& [id, item] : DataManager::Items)
            if (backend.Invited[0].Deck.size() < 8) backend.Invited[0].Deck.push_back({id, 1});
    };
    // The uninvited account differs only in the part after the colon, so the whole id has to
    // match.
    for (const bool isInvited : {true, false}) {
        account.Uid = isInvited ? "kim:laptop" : "kim:phone";
        TestSession session(1);
        session.OnAll([] { DataManager::Load(); });
        session.Join();
        session.OnHost([&] {
            fillDeckWithEightItems();
            GameServer.Plug(backend);
        });
        session.OnClient(0, [&] { Account.Plug(account); });
        session.OnHost(
            [&] { session.Host().Spawn("templates/player", {}, {}, session.Host().Players()[1]); });
        session.RunTicks(60);
        session.OnHost([&] {
            // The host counts as a player too: 2 means that the client has stayed, 1 that it was
            // removed.
            EXPECT_EQ(session.Host().Players().size(), isInvited ? 2u : 1u);
            if (!isInvited) return;
            Player& kim = *session.Get<Player>();
            EXPECT_EQ(kim.PlayerName, "Kim");
            EXPECT_EQ(kim.Mmr, 7);
            EXPECT_EQ(kim.HeroLevel, 3);
            // The deck of the backend has eight items; index 5 is the last of the six that are
            // used.
            EXPECT_EQ(DeckItemNetworkStruct(kim.DeckItems[5]).ItemId, backend.Invited[0].Deck[5].ItemId)
                << "expected the first six items";
            // Hero 2 exists and could be chosen in a lobby without a backend, but here hero 1 must
            // remain.
            kim.LobbyHeroUpdate(2, 0);
            EXPECT_EQ(kim.HeroID, 1) << "expected the hero that the backend has named";
        });
    }
}

// Arguments of ResetRunnerSwitching: whether new offers cost the player one of the resets.
constexpr bool CostsReset = true, IsFree = false;

// Holds a session with one client and its player Kim, who lives on the host. The tests therefore
// use _kim, StartOver and Offer only inside OnHost. Several cases share this player, so each case
// calls StartOver first.
class RunnerSwitching : public testing::Test {
protected:
    // The player Kim has hero 1.
    explicit RunnerSwitching() : _session(1) {
        _session.OnAll([] { DataManager::Load(); });
        _session.Join();
        _session.OnHost([&] {
            _kim = _session.Host()
                       .Spawn("templates/player", {}, {}, _session.Host().Players()[1])
                       ->Object()
                       .Get<Player>();
            _kim->HeroID = 1;
            _kim->RunnerSwitchingResetCount = 2;
        });
    }

    // Kim has died again, owns these heroes, has two resets, and hasn't got an offer yet.
    void StartOver(const std::vector<PlayerHero>& ownHeroes) {
        _kim->RunnerSwitchingResetCount = 2;
        // A later time stands for a new death. Since each death brings only one free offer, the
        // next case would get none without this.
        _kim->DeathTime = _kim->DeathTime + 60;
        // Slots beyond the given heroes are emptied, so that none of an earlier case remain.
        for (size_t i = 0; i < Player::MaxHeroes; ++i)
            _kim->PlayerHeroes.Set(i, i < ownHeroes.size() ? ownHeroes[i] : PlayerHero{});
        for (size_t i = 0; i < _kim->SwitchingRunners.Size(); ++i) _kim->SwitchingRunners.Set(i, {});
    }

    // Returns the offered ids in ascending order, since their order in the slots isn't fixed, and
    // the resets that are left. An empty slot counts as 0: the heroes 3 and 2 with two resets give
    // "023, 2 left".
    std::string Offer() const {
        std::vector<int> ids;
        for (size_t i = 0; i < 3; ++i) ids.push_back(PlayerHero(_kim->SwitchingRunners[i]).HeroID);
        std::ranges::sort(ids);
        return Format("{0}{1}{2}, {3} left", ids[0], ids[1], ids[2], _kim->RunnerSwitchingResetCount.Get());
    }

    TestSession _session;
    Player* _kim = nullptr;
};

TEST_F(RunnerSwitching, OffersOtherHeroesOfThePlayer) {
    // The first two cases leave out heroes that can't be offered: hero 1, which Kim already has,
    // and the unknown hero 99. What remains is 2 and 3, or just 2, and the other slots stay empty.
    const struct {
        std::vector<PlayerHero> own;
        void (*requestOffers)(Player&);
        const char* offer;
    } cases[] = {
        {{{1}, {2}, {3}}, [](Player& kim) { kim.ResetRunnerSwitching(IsFree); }, "023, 2 left"},
        {{{1}, {2}, {99}}, [](Player& kim) { kim.ResetRunnerSwitching(CostsReset); }, "002, 1 left"},
        {{{2}, {3}, {4}},
            [](Player& kim) {
                // Four requests with two resets: the last two change nothing, and the count stops
                // at 0 instead of going below.
                for (int i = 0; i < 4; ++i) kim.ResetRunnerSwitching(CostsReset);
            },
            "234, 0 left"},
        {{{2}, {3}, {4}},
            [](Player& kim) {
                kim.ResetRunnerSwitching(IsFree);
                // Hero 5 would appear in the offer if the second free request counted.
                kim.PlayerHeroes.Set(0, {5});
                kim.ResetRunnerSwitching(IsFree);  // each death brings only one offer
            },
            "234, 2 left"},
        {{{2}},
            [](Player& kim) {
                kim.ResetRunnerSwitching(IsFree);
                // Now there is one hero that isn't on offer yet and can replace hero 2.
                kim.PlayerHeroes.Set(1, {3});
                // There is no slot 7, so this costs nothing; only the next call takes a reset and
                // puts hero 3 in place of hero 2.
                kim.ResetRunnerSwitchingSlot(7);
                kim.ResetRunnerSwitchingSlot(0);
            },
            "003, 1 left"},
    };
    _session.OnHost([&] {
        for (const auto& c : cases) {
            StartOver(c.own);
            c.requestOffers(*_kim);
            EXPECT_EQ(Offer(), c.offer);
        }
    });
}

// Without a battle pass, the player doesn't see the last of the three slots.
TEST_F(RunnerSwitching, UsesUpNoResetIfThePlayerHasNoOtherHeroes) {
    // A reset must be able to change what the player sees. Two other heroes already fill the two
    // visible slots. With three, a full reset can show another pair, but a single slot finds no
    // hero that isn't in some slot, the hidden one included. With a battle pass all three are
    // visible, so it takes a fourth hero.
    const struct {
        std::vector<PlayerHero> own;
        bool hasBattlePass, canResetAll, canResetSlot;
    } cases[] = {
        {{{1}, {2}, {3}}, false, false, false},
        {{{2}, {3}, {4}}, false, true, false},
        {{{2}, {3}, {4}}, true, false, false},
        {{{2}, {3}, {4}, {5}}, true, true, true},
    };
    _session.OnHost([&] {
        for (const auto& c : cases) {
            const auto name = Format("{0} heroes, battle pass: {1}", c.own.size(), c.hasBattlePass);
            StartOver(c.own);
            _kim->HasBattlePass = c.hasBattlePass;
            // Fills the slots first, because the answers below depend on what is already on offer.
            _kim->ResetRunnerSwitching(IsFree);
            EXPECT_EQ(_kim->CanResetRunnerSwitching(), c.canResetAll) << name;
            EXPECT_EQ(_kim->CanResetRunnerSwitchingSlot(), c.canResetSlot) << name;
            _kim->ResetRunnerSwitchingSlot(0);
            EXPECT_EQ(_kim->RunnerSwitchingResetCount, c.canResetSlot ? 1 : 2) << name;
            // Restores the count, so that the full reset is judged independently of the slot reset
            // before it.
            _kim->RunnerSwitchingResetCount = 2;
            _kim->ResetRunnerSwitching(CostsReset);
            EXPECT_EQ(_kim->RunnerSwitchingResetCount, c.canResetAll ? 1 : 2) << name;
        }
    });
}

TEST_F(RunnerSwitching, OffersAnotherHeroForEachReset) {
    // A set, so that the same two heroes in swapped slots don't pass as a new offer.
    const auto visibleHeroes = [this] {
        return std::set{
            PlayerHero(_kim->SwitchingRunners[0]).HeroID, PlayerHero(_kim->SwitchingRunners[1]).HeroID};
    };
    _session.OnHost([&] {
        StartOver({{2}, {3}, {4}});
        _kim->ResetRunnerSwitching(IsFree);
        // Three heroes make three possible pairs. A plain shuffle would repeat the previous pair
        // in one of three cases, so it would hardly get through 20 resets unnoticed.
        for (int reset = 0; reset < 20; ++reset) {
            const std::set<int> previous = visibleHeroes();
            // Refilled each time, or the resets would run out and the offer would stay the same.
            _kim->RunnerSwitchingResetCount = 1;
            _kim->ResetRunnerSwitching(CostsReset);
            EXPECT_NE(visibleHeroes(), previous);
        }
    });
}

TEST_F(RunnerSwitching, OffersNoHeroesToTheWinnerOfARound) {
    _session.OnHost([&] {
        // Kim owns another hero, so the empty offer can't come from a lack of heroes.
        _kim->PlayerHeroes.Set(0, {2});
        // A death time of 0 means that the player hasn't died.
        _kim->DeathTime = 0;
        _kim->ResetRunnerSwitching(IsFree);
        EXPECT_EQ(Offer(), "000, 2 left");
    });
}

TEST_F(RunnerSwitching, ChangesThePlayersHero) {
    _session.OnHost([&] {
        // The values are the hero, its level and its skin. Only this slot is filled.
        _kim->SwitchingRunners.Set(1, {3, 5, 0});
        // -1 and 3 lie outside the three slots, while 0 and 2 are empty.
        for (const int invalidSlot : {-1, 0, 2, 3}) _kim->SelectSwitchingRunner(invalidSlot);
        EXPECT_EQ(_kim->HeroID, 1);
        _kim->SelectSwitchingRunner(1);
        EXPECT_EQ(_kim->HeroID, 3);
        EXPECT_EQ(_kim->HeroLevel, 5);
        // The offer has the skin 0, for which the hero's default skin is used.
        EXPECT_EQ(_kim->SkinID, DataManager::GetHero(3)->DefaultSkin);
    });
}

TEST(RunnerSwitchingInARace, PutsTheNewRunnerInTheSamePlace) {
    TestMatch match({.Bots = 2});
    match.EnterPhase(GamePhase::Running);
    const PlayerRef kim = match.OnHost([&] {
        // Kim plays on the host here, next to the two bots.
        NetworkRunner& session = match.Session().Host();
        Player& player =
            *session.Spawn("templates/player", {}, {}, session.LocalPlayer())->Object().Get<Player>();
        OVHeroSpawnEvent::Trigger(player);
        return player.GetPlayerRef();
    });
    match.RunSeconds(0.5f);
    // Leaves Kim and one bot. When Kim's runner is replaced, only the bot's remains for a moment,
    // and the round must not take it for the winner.
    match.OnHost([] { AgentManager::Get(TestMatch::BotRef(0))->OnDead(); });
    match.RunSeconds(0.5f);
    match.OnHost([&] {
        ASSERT_EQ(AgentManager::AllAgents().size(), 2);
        // A place of its own, so that a runner created at a start position would be noticed.
        AgentManager::Get(kim)->NetworkCC().Teleport({12, 3});
        Player& player = dynamic_cast<Player&>(*PlayerManager::Get(kim));
        // Sets the offers directly, because ResetRunnerSwitching would choose the heroes itself.
        player.SwitchingRunners.Set(0, {2, 1, 0});
        player.SwitchingRunners.Set(1, {3, 1, 0});
        // Gives the free reset below a hero it could offer if it were accepted.
        player.PlayerHeroes.Set(0, {3, 1, 0});
        player.SelectSwitchingRunner(0);
    });
    match.RunSeconds(0.1f);
    match.OnHost([&] {
        const OVHeroController* next = AgentManager::Get(kim);
        ASSERT_TRUE(next);
        EXPECT_EQ(next->DataID, 2);
        // Compares x only and allows a distance of 1, because the runner may move in the meantime.
        EXPECT_NEAR(next->Object().Position().x, 12, 1);
        EXPECT_TRUE(next->Controllable);
        EXPECT_EQ(OV::CurrentPhase(), GamePhase::Running)
            << "expected the round to go on while there was only one runner";
        Player& player = dynamic_cast<Player&>(*PlayerManager::Get(kim));
        // Slot 1 held hero 3, but the first choice has used up the whole offer. The free reset
        // doesn't bring a new one, since there was no new death.
        player.SelectSwitchingRunner(1);
        player.ResetRunnerSwitching(IsFree);
        player.SelectSwitchingRunner(0);
        EXPECT_EQ(player.HeroID, 2) << "expected only one change for each offer";
    });
}

// This also holds for clients without an account: a second profile during a race would renew all their
// offers.
TEST(Player, AcceptsItsProfileOnlyOnce) {
    // Has no id, one hero that doesn't exist and one with a level far too high.
    struct Stranger final : AccountInterface {
        std::string Name = "Nobody";
        AccountProfile Profile() override {
            return {.Uid = "", .SpawnArgs = {.PlayerName = Name}, .Heroes = {{-1, 1, 0}, {2, 999, 0}}};
        }
    } account;
    TestSession session(1);
    session.OnAll([] { DataManager::Load(); });
    session.Join();
    session.OnClient(0, [&] { Account.Plug(account); });
    session.OnHost([&] { session.Host().Spawn("templates/player", {}, {}, session.Host().Players()[1]); });
    session.RunTicks(30);
    session.OnClient(0, [&] {
        account.Name = "Somebody";
        // Sends a second profile with another name, which the host must ignore.
        session.Get<Player>()->SendProfile();
    });
    session.RunTicks(30);
    session.OnHost([&] {
        const Player& player = *session.Get<Player>();
        EXPECT_EQ(player.PlayerName, "Nobody");
        // The unknown hero -1 is skipped without leaving a gap, so hero 2 comes first.
        const PlayerHero other = player.PlayerHeroes[0];
        EXPECT_EQ(other.HeroID, 2);
        // Level 999 is lowered to the highest one in the data, which is also what this lookup
        // returns for it.
        EXPECT_EQ(other.HeroLevel, DataManager::GetHeroLevelData(2, 999)->Level)
            << "expected the highest level";
    });
}

TEST(Player, WithoutANameIsCalledAfterTheRunner) {
    struct Nameless final : AccountInterface {
        AccountProfile Profile() override { return {.SpawnArgs = {}}; }
    } account;
    // Two clients and the host make three players, and all of them get the same default hero.
    TestSession session(2);
    session.OnAll([&] {
        DataManager::Load();
        Account.Plug(account);
    });
    session.Join();
    session.OnHost([&] {
        for (const PlayerRef player : session.Host().Players())
            session.Host().Spawn("templates/player", {}, {}, player);
    });
    session.RunTicks(30);
    session.OnHost([&] {
        const std::string runner = DataManager::AllHeroes().front().FullName();
        std::vector<std::string> names;
        for (const Participant* one : PlayerManager::ActivePlayers()) names.emplace_back(one->PlayerName);
        // The first player gets the plain name of the runner, and the numbers start with 2 for the
        // next one.
        EXPECT_EQ(names, (std::vector{runner, runner + " 2", runner + " 3"}));
    });
}

// A client may send its profile late, or never.
TEST(Player, HasAHeroBeforeItsProfileArrives) {
    TestSession session(1, {.Delay = 0.1});
    session.OnAll([] { DataManager::Load(); });
    session.Join();
    session.OnHost([&] {
        // During a race a hero sent by the client is refused, so the player needs one from the
        // start.
        GameSceneManager::SetCurrentSceneType(SceneType::IN_GAME);
        session.Host().Spawn("templates/player", {}, {}, session.Client(0).LocalPlayer());
        // No tick has run since the player was spawned, so no profile can have arrived yet.
        EXPECT_NE(session.Get<Player>()->HeroID, 0);
    });
}

}  // namespace
}  // namespace Orvanta
