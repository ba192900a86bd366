#include <algorithm>
#include <nlohmann/json.hpp>
#include <utility>

#include "core/Random.h"
#include "data/constants/GameConfigData.h"
#include "data/heroes/CharacterSkinData.h"
#include "data/heroes/HeroData.h"
#include "interfaces/Screens.h"
#include "match/players/AgentManager.h"
#include "match/players/Player.h"
#include "match/spawning/OVHeroSpawnEvent.h"
#include "objects/GameObject.h"
#include "simulation/hero/OVHeroController.h"

namespace Orvanta {

int Player::MaxSwitchingResets(bool hasBattlePass) {
    const GameConfigValues& config = *DataManager::GameConfig;
    return hasBattlePass ? config.RunnerSwitchingBattlePassResetCount : config.RunnerSwitchingResetCount;
}

std::vector<PlayerHero> Player::HeroesForSwitching() const {
    std::vector<PlayerHero> otherHeroes;
    for (size_t i = 0; i < MaxHeroes; ++i) {
        const PlayerHero hero = PlayerHeroes[i];
        const HeroData* data = DataManager::GetHero(hero.HeroID);
        if (data && data->Playable && hero.HeroID != HeroID) otherHeroes.push_back(hero);
    }
    return otherHeroes;
}

// Returns the heroes that the player can switch to, in random order. Only for the authority, because this
// changes the course of the match (RulesRandom).
std::vector<PlayerHero> Player::GetShuffleSwitchingRunners() const {
    std::vector<PlayerHero> heroes = HeroesForSwitching();
    RulesRandom().Shuffle(heroes);
    return heroes;
}

// Removes the heroes that are in the first `slotCount` slots of the current offer.
std::vector<PlayerHero> Player::WithoutOffered(std::vector<PlayerHero> heroes, size_t slotCount) const {
    for (size_t i = 0; i < slotCount; ++i) {
        const PlayerHero offered = SwitchingRunners[i];
        const auto sameHero = std::ranges::find(heroes, offered.HeroID, &PlayerHero::HeroID);
        if (sameHero != heroes.end()) heroes.erase(sameHero);
    }
    return heroes;
}

size_t Player::VisibleSwitchingSlots() const {
    return HasBattlePass ? SwitchingRunners.Size() : SwitchingRunners.Size() - 1;
}

bool Player::CanResetRunnerSwitching() const {
    return RunnerSwitchingResetCount > 0 &&
           !WithoutOffered(HeroesForSwitching(), VisibleSwitchingSlots()).empty();
}

bool Player::CanResetRunnerSwitchingSlot() const {
    return RunnerSwitchingResetCount > 0 &&
           !WithoutOffered(HeroesForSwitching(), SwitchingRunners.Size()).empty();
}

// After a death, while waiting for the next runner, a player can get one free offer of heroes to switch to.
// Returns false if the player has a runner, has survived the round, or has used this free offer already.
bool Player::TryUseFreeOffer() {
    const bool hasRunner = AgentManager::Get(GetPlayerRef());
    const int deathTime = DeathTime;
    const bool hasSurvived = deathTime == 0;
    const bool isUsedUp = _lastDeathWithFreeOffer == deathTime;
    if (hasRunner || hasSurvived || isUsedUp) return false;
    _lastDeathWithFreeOffer = deathTime;
    return true;
}

void Player::ResetRunnerSwitching(bool decreaseResetCount) {
    const bool isFreeOffer = !decreaseResetCount;
    const bool canGetOffer = isFreeOffer ? TryUseFreeOffer() : CanResetRunnerSwitching();
    if (!canGetOffer) return;
    std::vector<PlayerHero> offer = GetShuffleSwitchingRunners();
    if (decreaseResetCount) {
        RunnerSwitchingResetCount -= 1;
        // Begin with a hero whom the player doesn't see now. Otherwise, the new offer could be the same as the
        // current one by chance.
        const PlayerHero newHero = WithoutOffered(offer, VisibleSwitchingSlots()).front();
        std::swap(offer.front(), *std::ranges::find(offer, newHero.HeroID, &PlayerHero::HeroID));
    }
    const bool hasChoice = !offer.empty();
    offer.resize(SwitchingRunners.Size());  // slots without a hero are cleared
    SwitchingRunners.SetFirstEntries(offer);
    if (isFreeOffer && hasChoice) RPC_OpenSwitchingRunner();  // other offers are requested on this screen
}

void Player::ResetRunnerSwitchingSlot(int slot) {
    const bool isSlot = slot >= 0 && slot < int(SwitchingRunners.Size());
    if (!isSlot || !CanResetRunnerSwitchingSlot()) return;
    RunnerSwitchingResetCount -= 1;
    const auto newHeroes = WithoutOffered(GetShuffleSwitchingRunners(), SwitchingRunners.Size());
    SwitchingRunners.Set(size_t(slot), newHeroes.front());
}

void Player::OpenSwitchingRunner() {
    Screens->Open("RunnerSwitchingUI", {});
}

// Switches the player to a hero that was offered. If the player has no runner now, the next runner will be
// that hero.
void Player::SelectSwitchingRunner(int slot) {
    if (slot < 0 || slot >= int(SwitchingRunners.Size())) return;
    const PlayerHero selected = SwitchingRunners[size_t(slot)];
    if (selected.HeroID == 0) return;
    // Clear the offer, so that the player can switch only once. Each new runner has full health, so further
    // switches would heal the player.
    const PlayerHero noHero;
    for (size_t i = 0; i < SwitchingRunners.Size(); ++i) SwitchingRunners.Set(i, noHero);
    SwitchHero(selected);
}

void Player::SwitchHero(const PlayerHero& hero) {
    HeroID = hero.HeroID;
    const CharacterSkinData* skin = DataManager::GetSkin(hero.SelectedSkinID, HeroID);
    SkinID = skin ? skin->ID : DataManager::GetHero(HeroID)->DefaultSkin;
    HeroLevel = hero.HeroLevel;
    if (OVHeroController* runner = AgentManager::Get(GetPlayerRef())) ReplaceRunner(*runner);
}

// Replaces the current runner by one with the player's new hero, at the same place.
void Player::ReplaceRunner(OVHeroController& runner) {
    GameObject& spawnPoint = Object();  // the player's object, which still exists when the runner is gone
    spawnPoint.SetPose(runner.Object().Position(), runner.Object().Rotation());
    runner.State = NetState::Switching;  // neither alive nor dead
    runner.DespawnObject();
    OVHeroSpawnEvent::Trigger(
        OVHeroSpawnEvent::E::SpawnAtPosition, HeroID, SkinID, GetPlayerRef(), &spawnPoint);
}

}  // namespace Orvanta
