#pragma once

#include <optional>

#include "interfaces/PlayerHero.h"
#include "interfaces/SpawnPlayerArgs.h"
#include "match/players/Participant.h"
#include "tasks/Routine.h"

namespace Orvanta {

class OVHeroController;
struct AccountProfile;

// Returns the deck of a profile in the form in which it is replicated, with at most DeckSize items.
std::vector<DeckItemNetworkStruct> ReplicatedDeckOf(const AccountProfile& profile);

// A person in the match. The player's client sends the profile to the authority, which corrects invalid
// values.
class Player final : public Participant {
public:
    static constexpr size_t MaxHeroes = 6;

    // The player's heroes that can be offered in SwitchingRunners.
    ReplicatedArray<PlayerHero, MaxHeroes> PlayerHeroes{this, "PlayerHeroes"};
    Replicated<bool> HasBattlePass{this, "HasBattlePass"};

    // The heroes that the player can switch to now. In empty slots, the HeroID is 0.
    ReplicatedArray<PlayerHero, 3> SwitchingRunners{this, "SwitchingRunners"};
    // How often the player can still have these heroes replaced by others.
    Replicated<int> RunnerSwitchingResetCount{this, "RunnerSwitchingResetCount"};

    bool IsBot() const override { return false; }

    // Sends the local player's profile to the authority, which accepts only one profile in each session.
    void SendProfile();

    // Change the hero or the deck that the player has chosen for the next race. The calls are ignored during
    // a race, and on game servers, which get the player's choice from the backend.
    void LobbyHeroUpdate(int heroId, int skinId);
    RemoteCall<&Player::LobbyHeroUpdate> RPC_LobbyHeroUpdate{this, From::InputAuthority, To::Authority};
    void LobbyDeckUpdate(const std::vector<DeckItemNetworkStruct>& deck);
    RemoteCall<&Player::LobbyDeckUpdate> RPC_LobbyDeckUpdate{this, From::InputAuthority, To::Authority};

    // Players are ready when they don't want to wait for more players. The race begins when the host is
    // ready, or on a game server when all are.
    void ToggleReady() { Ready = !Ready; }
    RemoteCall<&Player::ToggleReady> RPC_ToggleReady{this, From::InputAuthority, To::Authority};

    // Requests a runner in a level without a race, such as the waiting room. Ignored in races, where all
    // runners are spawned together.
    void RequestSpawnHero();
    RemoteCall<&Player::RequestSpawnHero> RPC_RequestSpawnHero{this, From::InputAuthority, To::Authority};

    // --- RunnerSwitching.cpp: players can switch to another hero during a match, once for each offer.

    static int MaxSwitchingResets(bool hasBattlePass);
    // Returns how many slots of SwitchingRunners the player sees. The last one needs a battle pass.
    size_t VisibleSwitchingSlots() const;
    // Return whether the player has a reset left, and a hero that isn't offered yet.
    bool CanResetRunnerSwitching() const;
    bool CanResetRunnerSwitchingSlot() const;
    // Offers the player new heroes to switch to, which are chosen at random. Players get one such offer for
    // free after each death. If `decreaseResetCount` is true, this is another offer, which decreases
    // RunnerSwitchingResetCount. Does nothing if the player can't get this offer.
    void ResetRunnerSwitching(bool decreaseResetCount);
    RemoteCall<&Player::ResetRunnerSwitching> RPC_ResetRunnerSwitching{
        this, From::InputAuthority, To::Authority};
    // Offers another hero in one slot, and decreases RunnerSwitchingResetCount. Does nothing if there is no
    // other hero.
    void ResetRunnerSwitchingSlot(int slot);
    RemoteCall<&Player::ResetRunnerSwitchingSlot> RPC_ResetRunnerSwitchingSlot{
        this, From::InputAuthority, To::Authority};
    void SwitchHero(const PlayerHero& hero);  // replaces the current runner at the same place
    void SelectSwitchingRunner(int slot);
    RemoteCall<&Player::SelectSwitchingRunner> RPC_SelectSwitchingRunner{
        this, From::InputAuthority, To::Authority};

private:
    void Spawned() override;
    void Tick() override;

    void UpdateProfile(const std::string& uid, const SpawnPlayerArgs& profile,
        const std::vector<DeckItemNetworkStruct>& deck, const std::vector<PlayerHero>& heroes);
    void SetProfile(const std::string& uid, const SpawnPlayerArgs& profile,
        const std::vector<DeckItemNetworkStruct>& deck, const std::vector<PlayerHero>& heroes);
    RemoteCall<&Player::UpdateProfile> RPC_UpdateProfile{this, From::InputAuthority, To::Authority};
    void SetInvitedProfile(const std::string& uid, const std::vector<AccountProfile>& invited);
    void SetHero(int heroId, int skinId);
    void SetDeck(const std::vector<DeckItemNetworkStruct>& deck);
    bool IsChoiceFinal() const;
    Routine SpawnHeroWhenReady();

    bool _hasReceivedProfile = false;

    std::vector<PlayerHero> HeroesForSwitching() const;  // the heroes that the player can switch to
    std::vector<PlayerHero> GetShuffleSwitchingRunners() const;
    std::vector<PlayerHero> WithoutOffered(std::vector<PlayerHero> heroes, size_t slotCount) const;
    bool TryUseFreeOffer();
    std::optional<int> _lastDeathWithFreeOffer;  // its DeathTime; each death brings one free offer of heroes
    void ReplaceRunner(OVHeroController& runner);
    void OpenSwitchingRunner();
    RemoteCall<&Player::OpenSwitchingRunner> RPC_OpenSwitchingRunner{
        this, From::Authority, To::InputAuthority};
};

}  // namespace Orvanta
