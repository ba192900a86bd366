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

int Player::MostSwitchingResets(bool hasBattlePass) {
    const GameConfigValues& config = *DataManager::GameConfig;
    return hasBattlePass ? config.RunnerSwitchingBattlePassResetCount : config.RunnerSwitchingResetCount;
}

// Returns the heroes that the player can switch to, in random order.
std::vector<PlayerHero> Player::GetShuffleSwitchingRunners() const {
    std::vector<PlayerHero> others;
    for (size_t i = 0; i < MostHeroes; ++i) {
        const PlayerHero own = PlayerHeroes[i];
        const HeroData* hero = DataManager::GetHero(own.HeroID);
        if (hero && hero->Playable && own.HeroID != HeroID) others.push_back(own);
    }
    RulesRandom().Shuffle(others);
    return others;
}

// Returns true if the player waits for the next round and hasn't used the free offer yet, which is used up by
// this.
bool Player::TakeFreeOffer() {
    return !AgentManager::Get(GetPlayerRef()) && std::exchange(_deathWithOffer, DeathTime) != DeathTime;
}

void Player::ResetRunnerSwitching(bool decreaseResetCount) {
    if (decreaseResetCount ? RunnerSwitchingResetCount < 1 : !TakeFreeOffer()) return;
    std::vector<PlayerHero> offer = GetShuffleSwitchingRunners();
    offer.resize(SwitchingRunners.Size());
    SwitchingRunners.SetFirst(offer);
    if (decreaseResetCount)
        RunnerSwitchingResetCount = RunnerSwitchingResetCount - 1;
    else if (offer.front().HeroID)  // else there is nothing to choose from
        RPC_OpenSwitchingRunner();
}

void Player::ResetRunnerSwitchingSlot(int slot) {
    if (RunnerSwitchingResetCount < 1 || slot < 0 || slot >= int(SwitchingRunners.Size())) return;
    std::vector<PlayerHero> others = GetShuffleSwitchingRunners();
    for (size_t i = 0; i < SwitchingRunners.Size(); ++i) {
        const PlayerHero offered = SwitchingRunners[i];
        const auto same = std::ranges::find(others, offered.HeroID, &PlayerHero::HeroID);
        if (same != others.end()) others.erase(same);
    }
    if (!others.empty()) SwitchingRunners.Set(size_t(slot), others.front());
    RunnerSwitchingResetCount = RunnerSwitchingResetCount - 1;
}

void Player::OpenSwitchingRunner() {
    Screens->Open("RunnerSwitchingUI", {});
}

// If the player has no runner now, the next one will be the selected hero.
void Player::SelectSwitchingRunner(int slot) {
    if (slot < 0 || slot >= int(SwitchingRunners.Size())) return;
    const PlayerHero wanted = SwitchingRunners[size_t(slot)];
    if (wanted.HeroID == 0) return;
    // Only one switch for each offer, because the new runner has full health.
    for (size_t i = 0; i < SwitchingRunners.Size(); ++i) SwitchingRunners.Set(i, {});
    RunAs(wanted);
}

void Player::RunAs(const PlayerHero& wanted) {
    HeroID = wanted.HeroID;
    const CharacterSkinData* skin = DataManager::GetSkin(wanted.SelectedSkinID, HeroID);
    SkinID = skin ? skin->ID : DataManager::GetHero(HeroID)->DefaultSkin;
    HeroLevel = wanted.HeroLevel;

    OVHeroController* runner = AgentManager::Get(GetPlayerRef());
    if (!runner) return;
    // The next runner takes the place of this one, which is gone by then. So the player's object stores the
    // pose.
    Object().SetPose(runner->Object().Position(), runner->Object().Rotation());
    runner->State = NetState::Switching;
    runner->DespawnObject();
    OVHeroSpawnEvent::Trigger(
        OVHeroSpawnEvent::E::SpawnAtPosition, HeroID, SkinID, GetPlayerRef(), &Object());
}

}  // namespace Orvanta
