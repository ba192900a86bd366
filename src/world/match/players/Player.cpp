#include "match/players/Player.h"

#include <algorithm>
#include <ranges>
#include <set>
#include <utility>

#include "core/Log.h"
#include "core/Random.h"
#include "core/Text.h"
#include "data/heroes/CharacterSkinData.h"
#include "data/heroes/HeroData.h"
#include "data/heroes/HeroLevelData.h"
#include "data/items/ItemData.h"
#include "foundations/DebugPrint.h"
#include "interfaces/GameServer.h"
#include "match/hud/HudEvents.h"
#include "match/players/PlayerManager.h"
#include "match/spawning/OVHeroSpawnEvent.h"
#include "network/NetworkRunner.h"
#include "scenes/GameSceneManager.h"
#include "simulation/deck/DeckManager.h"
#include "tasks/Waits.h"

namespace Orvanta {

REGISTER_COMPONENT(Player)

// Ignores items beyond the size of a deck.
std::vector<DeckItemNetworkStruct> DeckOf(const AccountProfile& profile) {
    std::vector<DeckItemNetworkStruct> deck;
    for (const AccountProfile::DeckItem& item : profile.Deck | std::views::take(Participant::DeckSize))
        deck.push_back({item.ItemId, true, 1, item.Level, 1});
    return deck;
}

// Returns a random selection of the heroes that the player owns.
static std::vector<PlayerHero> HeroesOf(AccountProfile profile) {
    RulesRandom().Shuffle(profile.Heroes);
    profile.Heroes.resize(std::min(profile.Heroes.size(), Player::MostHeroes));
    return profile.Heroes;
}

void Player::Spawned() {
    Participant::Spawned();
    _deathWithOffer = -1;
    _isIntroduced = false;
    if (HasStateAuthority()) SetProfile("", {}, {}, {});  // defaults, until the client sends the profile
    if (!HasInputAuthority()) return;
    Introduce();
    TobBarUIEvent::Trigger(TobBarUIEvent::E::UpdatePlayer);
}

void Player::Introduce() {
    const AccountProfile own = Account->Profile();
    RPC_UpdateProfile(own.Uid, own.Runner, DeckOf(own), HeroesOf(own));
}

void Player::Tick() {
    if (HasStateAuthority()) Rtt = Runner().RoundTripSeconds(GetPlayerRef()) * 1000;
}

// ------------------------------------------------------- what the authority accepts from the player's client

namespace {

bool IsRacing() {
    return GameSceneManager::CurrentSceneType() == SceneType::IN_GAME;
}

const HeroData& PlayableHero(int id) {
    const HeroData* wanted = DataManager::GetHero(id);
    if (wanted && wanted->Playable) return *wanted;
    for (const HeroData& hero : DataManager::AllHeroes())
        if (hero.Playable) return hero;
    throw std::logic_error("no hero is playable");
}

// Returns a name for a player without one: "Dozavi" after the hero, or "Dozavi 2" if that is taken.
std::string FreeName(const std::string& runner) {
    const auto isTaken = [](const std::string& name) {
        const auto hasName = [&name](const Participant* one) { return one->PlayerName == name; };
        return std::ranges::any_of(PlayerManager::ActivePlayers(), hasName);
    };
    std::string name = runner;
    for (int number = 2; isTaken(name); ++number) name = Format("{0} {1}", runner, number);
    return name;
}

int PossibleLevel(int heroId, int wanted) {
    const HeroLevelData* level = DataManager::GetHeroLevelData(heroId, std::max(wanted, 1));
    return level ? level->Level : 1;
}

}  // namespace

void Player::UpdateProfile(const std::string& uid, const SpawnPlayerArgs& args,
    const std::vector<DeckItemNetworkStruct>& deck, const std::vector<PlayerHero>& heroes) {
    if (std::exchange(_isIntroduced, true)) return;
    if (const std::vector<AccountProfile>* invited = GameServer->Players()) return TakePlace(uid, *invited);
    SetProfile(uid, args, deck, heroes);
}

// For a game server: uses the profile from the backend, and disconnects the client if the player isn't
// invited or has joined already.
void Player::TakePlace(const std::string& uid, const std::vector<AccountProfile>& invited) {
    const auto own = std::ranges::find(invited, uid, &AccountProfile::Uid);
    const auto hasUid = [&uid](const Participant* one) { return one->Uid == uid; };
    const bool isTaken = std::ranges::any_of(PlayerManager::ActivePlayers(), hasUid);
    if (own != invited.end() && !isTaken) return SetProfile(uid, own->Runner, DeckOf(*own), HeroesOf(*own));
    ConsoleLog(LogLevel::Error, Format("{0} has no place in this match", GetPlayerRef()));
    Runner().Disconnect(GetPlayerRef());
}

void Player::SetProfile(const std::string& uid, const SpawnPlayerArgs& args,
    const std::vector<DeckItemNetworkStruct>& deck, const std::vector<PlayerHero>& heroes) {
    Uid.clear();      // on a game server, the setters below ignore known players
    PlayerName = {};  // or FreeName would find that the player's own name is taken
    LobbyHeroUpdate(args.HeroID, args.SkinID);
    HeroLevel = PossibleLevel(HeroID, args.HeroLevel);
    PlayerName = args.PlayerName.Empty() ? FreeName(DataManager::GetHero(HeroID)->FullName())
                                         : std::string(args.PlayerName);
    Mmr = args.Mmr;
    Ranked = args.Ranked;
    MasteryLevel = args.MasteryLevel;
    MasteryExp = args.MasteryExp;
    HasBattlePass = args.HasBattlePass;
    RunnerSwitchingResetCount = MostSwitchingResets(args.HasBattlePass);
    std::vector<PlayerHero> others = heroes;
    std::erase_if(others, [](const PlayerHero& one) { return !DataManager::GetHero(one.HeroID); });
    for (PlayerHero& one : others) one.HeroLevel = PossibleLevel(one.HeroID, one.HeroLevel);
    PlayerHeroes.SetFirst(others);
    LobbyDeckUpdate(deck);
    Uid = uid;
}

// Returns true if the hero and the deck can't be changed any more: on a game server, players chose them
// before the matchmaking.
bool Player::HasChosen() const {
    return IsKnown() && GameServer->Players();
}

void Player::LobbyHeroUpdate(int heroId, int skinId) {
    if ((IsRacing() && HeroID) || HasChosen()) return;
    const HeroData& hero = PlayableHero(heroId);
    const CharacterSkinData* skin = DataManager::GetSkin(skinId, hero.ID);
    HeroID = hero.ID;
    SkinID = skin ? skin->ID : hero.DefaultSkin;
}

void Player::LobbyDeckUpdate(const std::vector<DeckItemNetworkStruct>& deck) {
    if (IsRacing() || HasChosen()) return;
    std::set<int> known;
    for (const DeckItemNetworkStruct& item : deck)
        if (item.Level > 0 && DataManager::Items.Find(item.ItemId)) known.insert(item.ItemId);
    if (deck.size() > DeckSize || known.size() != deck.size())
        return DebugPrint::LogError(
            "RPC_LobbyDeckUpdate", "Failed to update deck... PlayerName : {0}", PlayerName.Get());
    DeckItems.SetFirst(deck);
    DeckManager::Instance().AddPlayerDeckItems(GetPlayerRef().Id(), deck);
}

void Player::RequestSpawnHero() {
    if (!IsRacing()) SpawnHero();
}

// Waits until the authority has loaded the level too.
Routine Player::SpawnHero() {
    const auto isReady = &GameSceneManager::IsReady;
    co_await Until(isReady);
    if (!IsRacing()) OVHeroSpawnEvent::Trigger(*this);
}

}  // namespace Orvanta
