#include "controls/OVInputManager.h"
#include "core/Clock.h"
#include "core/Text.h"
#include "hud/results/RaceResultUI.h"
#include "match/GameModeManager.h"
#include "match/players/PlayerManager.h"
#include "screens/Pointer.h"

namespace Orvanta {

// How a new player's first race went. From here they come to the lobby for the first time.
class InGameTutorialCompleteUI final : public ResultUI, HearsClick {
    void OnCreated() override { _btnExit.Clicked().Add(*this, &InGameTutorialCompleteUI::OnClickExit); }
    void Show(const Json& record) override;  // a GameResultResponse
    void OnPointerClick(const Pointer&) override;
    void OnClickExit() { OnClickLobby(); }

    float _touchBlockInterval = 0.45f;  // seconds: a press may still be meant for the race
    TEMPLATE_FIELDS(_touchBlockInterval)
    double _lastOpenedTime = 0;

    Text _rankTxt, _rankSuffix;
    Button _btnExit;
    BIND(_rankTxt, _rankSuffix, _btnExit)
};
REGISTER_COMPONENT(InGameTutorialCompleteUI)

void InGameTutorialCompleteUI::Show(const Json& record) {
    OVInputManager::Instance().SetLearned();
    PlayMusic();
    Time().Scale = 1;
    IBaseUI::Show(record);
    _lastOpenedTime = Time().UnscaledNow();
    const auto players = PlayerManager::RankOrderedPlayers(GameModeManager::Instance().ModeType());
    const auto own =
        std::ranges::find(players, ResultFromRecord(record).PlayerRef, &InactivePlayer::PlayerRef);
    const int place = own == players.end() ? 1 : int(own - players.begin()) + 1;
    _rankTxt.Set(Format("{0}", place));
    _rankSuffix.Set(RaceResultUI::GetRankSuffix(place));
}

void InGameTutorialCompleteUI::OnPointerClick(const Pointer&) {
    if (Time().UnscaledNow() - _lastOpenedTime >= _touchBlockInterval) OnClickExit();
}

}  // namespace Orvanta
