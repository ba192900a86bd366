#pragma once

#include "interfaces/PlayerHero.h"
#include "interfaces/SpawnPlayerArgs.h"
#include "match/players/Participant.h"
#include "tasks/Routine.h"

namespace Orvanta {

struct AccountProfile;

std::vector<DeckItemNetworkStruct> DeckOf(const AccountProfile& profile);

// A person in the match. Their own game tells the authority who they are and what they bring, and the authority takes
// what can be true.
class Player final : public Participant {
public:
    static constexpr size_t MostHeroes = 6;

    // Some that they could also run as.
    ReplicatedArray<PlayerHero, MostHeroes> PlayerHeroes{this, "PlayerHeroes"};
    Replicated<bool> HasBattlePass{this, "HasBattlePass"};

    // Those on offer for the present one, an empty one where there is none left; and how often others may still
    // be drawn.
    ReplicatedArray<PlayerHero, 3> SwitchingRunners{this, "SwitchingRunners"};
    Replicated<int> RunnerSwitchingResetCount{this, "RunnerSwitchingResetCount"};

    bool IsBot() const override { return false; }

    // A newcomer's own game does so. Nobody becomes somebody else during a session.
    void Introduce();

    // Players choose before the match; what comes in the middle of a race is ignored.
    void LobbyHeroUpdate(int heroId, int skinId);
    RemoteCall<&Player::LobbyHeroUpdate> RPC_LobbyHeroUpdate{this, From::InputAuthority, To::Authority};
    void LobbyDeckUpdate(const std::vector<DeckItemNetworkStruct>& deck);
    RemoteCall<&Player::LobbyDeckUpdate> RPC_LobbyDeckUpdate{this, From::InputAuthority, To::Authority};

    // The player wants the race to begin. If the host does, it begins.
    void ToggleReady() { Ready = !Ready; }
    RemoteCall<&Player::ToggleReady> RPC_ToggleReady{this, From::InputAuthority, To::Authority};

    // From a game in a level without a race, whose player wants to run there. In a race all get their runners together.
    void RequestSpawnHero();
    RemoteCall<&Player::RequestSpawnHero> RPC_RequestSpawnHero{this, From::InputAuthority, To::Authority};

    // --- RunnerSwitching.cpp: in a match players may exchange their runner, once for each offer. The first one
    // after the runner's death is free.
    static int MostSwitchingResets(bool hasBattlePass);
    void ResetRunnerSwitching(bool decreaseResetCount);
    RemoteCall<&Player::ResetRunnerSwitching> RPC_ResetRunnerSwitching{
        this, From::InputAuthority, To::Authority};
    void ResetRunnerSwitchingSlot(int slot);
    RemoteCall<&Player::ResetRunnerSwitchingSlot> RPC_ResetRunnerSwitchingSlot{
        this, From::InputAuthority, To::Authority};
    void RunAs(const PlayerHero& wanted);  // from now on, where the runner is
    void SelectSwitchingRunner(int slot);
    RemoteCall<&Player::SelectSwitchingRunner> RPC_SelectSwitchingRunner{
        this, From::InputAuthority, To::Authority};

private:
    void Spawned() override;
    void Tick() override;

    void UpdateProfile(const std::string& uid, const SpawnPlayerArgs& args,
        const std::vector<DeckItemNetworkStruct>& deck, const std::vector<PlayerHero>& heroes);
    void SetProfile(const std::string& uid, const SpawnPlayerArgs& args,
        const std::vector<DeckItemNetworkStruct>& deck, const std::vector<PlayerHero>& heroes);
    RemoteCall<&Player::UpdateProfile> RPC_UpdateProfile{this, From::InputAuthority, To::Authority};
    void TakePlace(const std::string& uid, const std::vector<AccountProfile>& invited);
    bool HasChosen() const;
    Routine SpawnHero();

    bool _isIntroduced = false;

    std::vector<PlayerHero> GetShuffleSwitchingRunners() const;
    bool TakeFreeOffer();
    int _deathWithOffer = -1;  // that the free one was for
    void OpenSwitchingRunner();
    RemoteCall<&Player::OpenSwitchingRunner> RPC_OpenSwitchingRunner{
        this, From::Authority, To::InputAuthority};
};

}  // namespace Orvanta
