#pragma once

#include "events/EventBus.h"
#include "lobby/rankings/RankLeaderboardSlotUI.h"
#include "presentation/loading/LoadingGameInfoCharacterSlot.h"
#include "tasks/Routine.h"

namespace frontend {
class LookupUserResponse;
}

namespace Orvanta {

// What everybody may know of a player.
class RankLeaderboardViewUI final : public View, Listener<RankLeaderboardEvent> {
public:
    void Reset();
    void Show(const frontend::LookupUserResponse& player) const;

private:
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    void OnEvent(const RankLeaderboardEvent& touched) override;
    Routine LookUp(std::string userId);

    Routine _lookUp;  // the last one counts

    Image _runnerImage;
    Text _nickName, _mmr, _mostPlayed, _winCount, _matchCount;
    std::vector<Ref<LoadingPowerUpSlotUI>> _deckSlots;
    BIND(_runnerImage, _nickName, _mmr, _mostPlayed, _winCount, _matchCount, _deckSlots)
};

}  // namespace Orvanta
