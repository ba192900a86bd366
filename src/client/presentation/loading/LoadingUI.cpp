#include "presentation/loading/LoadingUI.h"

#include <nlohmann/json.hpp>

#include "match/GameManager.h"

namespace Orvanta {

REGISTER_COMPONENT(LoadingUI)

void LoadingUI::Show(const Json& record) {
    _sceneToLoad = record.value("scene", "");
    Object().SetActive(true);
    UpdateUI();
}

// The session may only be on its way, and players come one after the other.
void LoadingUI::UpdateUI() {
    const NetworkRoomInfo room = GameManager::Room();
    const bool isMatch = _sceneToLoad == "Level" && !room.MapName.Empty();
    const bool isAlone = room.MatchType == MatchType::TimeAttack || room.MatchType == MatchType::Stage;
    _gameInfo->Object().SetActive(isMatch && !isAlone);
    _stage->Object().SetActive(isMatch && isAlone);
}

void LoadingUI::OnEvent(const SceneProgressEvent& progress) {
    _txtProgress.Set(progress.Text);
    _progressBar.SetValueSilently(progress.Share);
}

}  // namespace Orvanta
