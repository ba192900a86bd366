#pragma once

#include "match/players/Participant.h"
#include "match/players/PlayerHero.h"
#include "match/players/SpawnPlayerArgs.h"

namespace Orvanta {

// A person in the match. His own game tells the authority who he is and what he brings, and the authority takes what can
// be true.
class Player final : public Participant {
public:
    static constexpr size_t MostHeroes = 6;

    // Some that he could also run as.
    ReplicatedArray<PlayerHero, MostHeroes> PlayerHeroes{this, "PlayerHeroes"};
    Replicated<bool> HasBattlePass{this, "HasBattlePass"};

    bool IsBot() const override { return false; }

    // He chooses before the match; what comes in the middle of a race is ignored.
    void LobbyHeroUpdate(int heroId, int skinId);
    RemoteCall<&Player::LobbyHeroUpdate> RPC_LobbyHeroUpdate{this, From::InputAuthority, To::Authority};
    void LobbyDeckUpdate(const std::vector<DeckItemNetworkStruct>& deck);
    RemoteCall<&Player::LobbyDeckUpdate> RPC_LobbyDeckUpdate{this, From::InputAuthority, To::Authority};

private:
    void Spawned() override;
    void Tick() override;

    void UpdateProfile(const std::string& uid, const SpawnPlayerArgs& args,
        const std::vector<DeckItemNetworkStruct>& deck, const std::vector<PlayerHero>& heroes);
    RemoteCall<&Player::UpdateProfile> RPC_UpdateProfile{this, From::InputAuthority, To::Authority};
};

}  // namespace Orvanta
