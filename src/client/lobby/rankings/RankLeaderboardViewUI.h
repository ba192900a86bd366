#pragma once

#include "events/EventBus.h"
#include "lobby/rankings/RankLeaderboardDeckSlotUI.h"
#include "lobby/rankings/RankLeaderboardSlotUI.h"
#include "lobby/runners/SkinPreviewRotator.h"
#include "tasks/Routine.h"

namespace frontend {
class LookupUserResponse;
}

namespace Orvanta {

// The public profile of a player: runner, the most trophies that the player ever had, counts of races and
// wins, and deck.
class RankLeaderboardViewUI final : public View, Listener<RankLeaderboardEvent> {
public:
    void Reset();
    void Show(const frontend::LookupUserResponse& player);

private:
    void OnCreated() override;
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    void OnEvent(const RankLeaderboardEvent& selected) override;
    Routine LoadProfile(std::string userId);
    void ShowRunner(const frontend::LookupUserResponse& player);
    void ShowStatistics(const commons::GamePlayData& statistics) const;
    void ShowDeck(const frontend::LookupUserResponse& player) const;
    void ToggleRunnerModel(bool show) const;

    Routine _profileRequest;  // the request for the player who was selected last

    std::string _runnerAsset;  // the model of the displayed runner

    Image _runnerImage;
    Ref<SkinPreviewRotator> _runnerModel;
    Toggle _toggleShowModel;
    Text _nickName, _mmr, _mostPlayed, _winCount, _matchCount;
    std::vector<Ref<RankLeaderboardDeckSlotUI>> _deckSlots;
    BIND(_runnerImage, _runnerModel, _toggleShowModel, _nickName, _mmr, _mostPlayed, _winCount, _matchCount,
        _deckSlots)
};

}  // namespace Orvanta
