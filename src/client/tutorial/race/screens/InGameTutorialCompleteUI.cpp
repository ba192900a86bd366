#include "controls/OVInputManager.h"
#include "core/Clock.h"
#include "core/Text.h"
#include "hud/results/RaceResultUI.h"
#include "match/GameModeManager.h"
#include "match/players/PlayerManager.h"
#include "screens/Pointer.h"

namespace Orvanta {

// The result screen of a new player's first race. A click on it opens the lobby.
class InGameTutorialCompleteUI final : public ResultUI, HandlesClick {
    void OnCreated() override { _btnExit.Clicked().Add(*this, &InGameTutorialCompleteUI::OnClickExit); }
    void Show(const Json& raceResult) override;  // a GameResultResponse
    void OnPointerClick(const Pointer&) override;
    void OnClickExit() { OnClickLobby(); }

    // Clicks are ignored for this many seconds after the screen has opened, because they may be meant for the
    // race.
    float _touchBlockInterval = 0.45f;
    TEMPLATE_FIELDS(_touchBlockInterval)
    double _lastOpenedTime = 0;

    Text _rankTxt, _rankSuffix;
    Button _btnExit;
    BIND(_rankTxt, _rankSuffix, _btnExit)
};
REGISTER_COMPONENT(InGameTutorialCompleteUI)

void InGameTutorialCompleteUI::Show(const Json& raceResult) {
    OVInputManager::Instance().StoreControlsAsLearned();
    PlayMusic();
    Time().Scale = 1;  // in case the race is still in slow motion
    IBaseUI::Show(raceResult);
    _lastOpenedTime = Time().UnscaledNow();
    const auto ranking = PlayerManager::RankOrderedPlayers(GameModeManager::Instance().ModeType());
    const PlayerRef playerRef = ResultFromScreenData(raceResult).PlayerRef;
    const auto isPlayer = [playerRef](const auto& participant) { return participant.PlayerRef == playerRef; };
    const auto player = std::ranges::find_if(ranking, isPlayer);
    constexpr int defaultRank = 1;  // if the result names no participant of the race
    const int rank = player == ranking.end() ? defaultRank : int(player - ranking.begin()) + 1;
    _rankTxt.Set(Format("{0}", rank));
    _rankSuffix.Set(RaceResultUI::GetRankSuffix(rank));
}

void InGameTutorialCompleteUI::OnPointerClick(const Pointer&) {
    if (Time().UnscaledNow() - _lastOpenedTime >= _touchBlockInterval) OnClickExit();
}

}  // namespace Orvanta
