#include "hud/solo/EndlessRunLifeGainPopupUI.h"

#include "account/FrontendServiceClient.h"
#include "account/PlayerAccount.h"
#include "account/UserDataManager.h"
#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "data/maps/MapTitle.h"
#include "interfaces/PopupOnError.h"
#include "lobby/endless/EndlessRun.h"
#include "match/GameManager.h"
#include "match/players/PlayerManager.h"
#include "presentation/UIManager.h"
#include "presentation/popups/CommonLoadingUI.h"
#include "tasks/Waits.h"

namespace Orvanta {

REGISTER_COMPONENT(EndlessRunLifeGainPopupUI)

void EndlessRunLifeGainPopupUI::OnCreated() {
    _btnNext.Clicked().Add(*this, &EndlessRunLifeGainPopupUI::OnClickNext);
    _btnReturnToLobby.Clicked().Add([this] {
        _mapVoteUI->VoteCurrentMap();
        GoToLobby();
    });
}

void EndlessRunLifeGainPopupUI::Show(const Json& record) {
    IBaseUI::Show(record);
    const NetworkRoomInfo room = GameManager::Room();
    _match = room.MatchType;
    PlayMusic();
    _txtMapName.SetPlainText(MapTitle(room.MapCreatorId, room.MapName));
    const Participant* player = PlayerManager::Local();
    const float clearTime = player ? float(player->Score) : 0.f;  // the score of a solo run is its time
    _txtClearTime.Set(Format("{0:F3}", clearTime));
    ShowScoreAndLives(/*livesWon=*/0);
    SetInteractable(true);
    _scoreUpdate.Stop();
    _scoreUpdate = UpdateScoreAndLives();
}

// Shows the player's new score and lives when the backend has processed the run.
Routine EndlessRunLifeGainPopupUI::UpdateScoreAndLives() {
    co_await NextFrame();  // the report to the backend begins in this frame
    co_await PlayerAccount::WaitForLastReport();
    ShowScoreAndLives(PlayerAccount::LivesWon());
}

void EndlessRunLifeGainPopupUI::ShowScoreAndLives(int livesWon) const {
    const Challenge& challenge = UserDataManager::Instance().UserData.ChallengeOf(_match);
    _txtRemainLives.Set(Format("{0}", challenge.LifeCount));
    _txtScore.Set(Format("{0}", challenge.Data.Score));
    _txtLivesWon.Set(Format("+{0}", livesWon));
    _layerLivesWon.SetActive(livesWon > 0);
}

void EndlessRunLifeGainPopupUI::SetInteractable(bool interactable) const {
    _btnNext.SetInteractable(interactable);
    _btnReturnToLobby.SetInteractable(interactable);
}

void EndlessRunLifeGainPopupUI::OnClickNext() {
    _mapVoteUI->VoteCurrentMap();
    SetInteractable(false);
    Utils::PopupOnErrorAsync(
        PlayNextMap(_match), LocalizationManager::Get("endless_failed_to_enter_next"), &GoToLobby);
}

// Starts the next map of the endless run. Loads the account first, because it says which map is next.
Task<> EndlessRunLifeGainPopupUI::PlayNextMap(MatchType match) {
    {
        const CommonLoadingUI::Shown loadingScreen;  // until the end of this block
        co_await PlayerAccount::WaitForLastReport();
        co_await FrontendServiceClient::Instance().Sync();
    }
    co_await EndlessRun::Play(match);
}

}  // namespace Orvanta
