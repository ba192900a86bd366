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

std::vector<DeckItemNetworkStruct> ReplicatedDeckOf(const AccountProfile& profile) {
    std::vector<DeckItemNetworkStruct> deck;
    for (const AccountProfile::DeckItem& item : profile.Deck | std::views::take(Participant::DeckSize))
        deck.push_back(
            {.ItemId = item.ItemId, .Equipped = true, .Count = 1, .Level = item.Level, .PresetNumber = 1});
    return deck;
}

// Picks up to MaxHeroes of the player's heroes at random. The player can switch to some of them in the match.
static std::vector<PlayerHero> PickHeroesForSwitching(std::vector<PlayerHero> ownedHeroes) {
    RulesRandom().Shuffle(ownedHeroes);
    ownedHeroes.resize(std::min(ownedHeroes.size(), Player::MaxHeroes));
    return ownedHeroes;
}

void Player::Spawned() {
    Participant::Spawned();
    _lastDeathWithFreeOffer.reset();
    _hasReceivedProfile = false;
    if (HasStateAuthority()) {  // use default values until the client sends the profile
        const std::string noUid;
        SetProfile(noUid, SpawnPlayerArgs(), /*deck=*/{}, /*heroes=*/{});
    }
    if (!HasInputAuthority()) return;
    SendProfile();
    TobBarUIEvent::Trigger(TobBarUIEvent::E::UpdatePlayer);
}

void Player::SendProfile() {
    const AccountProfile profile = Account->Profile();
    RPC_UpdateProfile(
        profile.Uid, profile.SpawnArgs, ReplicatedDeckOf(profile), PickHeroesForSwitching(profile.Heroes));
}

void Player::Tick() {
    constexpr double millisecondsPerSecond = 1000;
    if (HasStateAuthority()) Rtt = Runner().RoundTripSeconds(GetPlayerRef()) * millisecondsPerSecond;
}

// ------------------------------------------------------- what the authority accepts from the player's client

namespace {

bool IsRacing() {
    return GameSceneManager::CurrentSceneType() == SceneType::IN_GAME;
}

// Returns the hero with this id. If this hero can't be played, returns the first one that can.
const HeroData& PlayableHero(int id) {
    const HeroData* wanted = DataManager::GetHero(id);
    if (wanted && wanted->Playable) return *wanted;
    for (const HeroData& hero : DataManager::AllHeroes())
        if (hero.Playable) return hero;
    throw std::logic_error("no hero is playable");
}

// Returns a name for a player without one: the name of the hero, such as "Dozavi", or "Dozavi 2" if another
// player already has this name.
std::string UnusedName(const std::string& heroName) {
    const auto isTaken = [](const std::string& name) {
        const auto hasName = [&name](const Participant* player) { return player->PlayerName == name; };
        return std::ranges::any_of(PlayerManager::ActivePlayers(), hasName);
    };
    std::string name = heroName;
    for (int number = 2; isTaken(name); ++number) name = Format("{0} {1}", heroName, number);
    return name;
}

int ClampToExistingLevel(int heroId, int wantedLevel) {
    const HeroLevelData* level = DataManager::GetHeroLevelData(heroId, std::max(wantedLevel, 1));
    return level ? level->Level : 1;
}

}  // namespace

void Player::UpdateProfile(const std::string& uid, const SpawnPlayerArgs& profile,
    const std::vector<DeckItemNetworkStruct>& deck, const std::vector<PlayerHero>& heroes) {
    if (_hasReceivedProfile) return;
    _hasReceivedProfile = true;
    if (const std::vector<AccountProfile>* invited = GameServer->Players())
        SetInvitedProfile(uid, *invited);
    else
        SetProfile(uid, profile, deck, heroes);
}

// Called on a game server. Uses the profile from the backend instead of the one that the client has sent.
// Disconnects the client if the player isn't invited or has joined already.
void Player::SetInvitedProfile(const std::string& uid, const std::vector<AccountProfile>& invited) {
    const auto profile = std::ranges::find(invited, uid, &AccountProfile::Uid);
    const bool isInvited = profile != invited.end();
    const auto hasUid = [&uid](const Participant* player) { return player->Uid == uid; };
    const bool hasJoined = std::ranges::any_of(PlayerManager::ActivePlayers(), hasUid);
    if (!isInvited || hasJoined) {
        ConsoleLog(LogLevel::Error,
            Format("{0} is disconnected: not invited to this match, or joined already", GetPlayerRef()));
        return Runner().Disconnect(GetPlayerRef());
    }
    SetProfile(uid, profile->SpawnArgs, ReplicatedDeckOf(*profile), PickHeroesForSwitching(profile->Heroes));
}

// Removes unknown heroes, and corrects levels that don't exist.
static std::vector<PlayerHero> ValidHeroes(std::vector<PlayerHero> heroes) {
    std::erase_if(heroes, [](const PlayerHero& hero) { return !DataManager::GetHero(hero.HeroID); });
    for (PlayerHero& hero : heroes) hero.HeroLevel = ClampToExistingLevel(hero.HeroID, hero.HeroLevel);
    return heroes;
}

void Player::SetProfile(const std::string& uid, const SpawnPlayerArgs& profile,
    const std::vector<DeckItemNetworkStruct>& deck, const std::vector<PlayerHero>& heroes) {
    Uid = uid;
    SetHero(profile.HeroID, profile.SkinID);
    HeroLevel = ClampToExistingLevel(HeroID, profile.HeroLevel);
    PlayerName = {};  // otherwise UnusedName would find that the player's own name is taken
    PlayerName = profile.PlayerName.Empty() ? UnusedName(DataManager::GetHero(HeroID)->FullName())
                                            : std::string(profile.PlayerName);
    Mmr = profile.Mmr;
    Ranked = profile.Ranked;
    MasteryLevel = profile.MasteryLevel;
    MasteryExp = profile.MasteryExp;
    HasBattlePass = profile.HasBattlePass;
    // This counts the resets that the player has left.
    RunnerSwitchingResetCount = MaxSwitchingResets(profile.HasBattlePass);
    PlayerHeroes.SetFirstEntries(ValidHeroes(heroes));
    SetDeck(deck);
}

// Returns true on a game server once the player's profile is known: players chose the hero and the deck
// before the matchmaking, and can't change them any more.
bool Player::IsChoiceFinal() const {
    return HasProfile() && GameServer->Players();
}

void Player::LobbyHeroUpdate(int heroId, int skinId) {
    if (!IsChoiceFinal()) SetHero(heroId, skinId);
}

void Player::LobbyDeckUpdate(const std::vector<DeckItemNetworkStruct>& deck) {
    if (!IsChoiceFinal()) SetDeck(deck);
}

// Sets the player's hero and skin. During a race, does nothing if the player already has a hero.
void Player::SetHero(int heroId, int skinId) {
    const bool hasHero = HeroID != 0;
    if (IsRacing() && hasHero) return;
    const HeroData& hero = PlayableHero(heroId);
    const CharacterSkinData* skin = DataManager::GetSkin(skinId, hero.ID);
    HeroID = hero.ID;
    SkinID = skin ? skin->ID : hero.DefaultSkin;
}

// Replaces the items of the player's deck, or only the first ones if `deck` is shorter. Does nothing during a
// race, or if `deck` is too large or has an invalid or repeated item.
void Player::SetDeck(const std::vector<DeckItemNetworkStruct>& deck) {
    if (IsRacing()) return;
    std::set<int> validItemIds;
    for (const DeckItemNetworkStruct& item : deck)
        if (item.Level > 0 && DataManager::Items.Find(item.ItemId)) validItemIds.insert(item.ItemId);
    const bool hasInvalidOrRepeatedItem = validItemIds.size() != deck.size();
    if (deck.size() > DeckSize || hasInvalidOrRepeatedItem)
        return DebugPrint::LogError(
            "RPC_LobbyDeckUpdate", "Failed to update deck... PlayerName : {0}", PlayerName.Get());
    DeckItems.SetFirstEntries(deck);
    DeckManager::Instance().AddPlayerDeckItems(GetPlayerRef().Id(), deck);
}

void Player::RequestSpawnHero() {
    if (!IsRacing()) SpawnHeroWhenReady();
}

// Spawns the player's runner when the authority has loaded the level. The client may have loaded it earlier.
Routine Player::SpawnHeroWhenReady() {
    const auto isReady = &GameSceneManager::IsReady;
    co_await Until(isReady);
    if (!IsRacing()) OVHeroSpawnEvent::Trigger(*this);
}

}  // namespace Orvanta
