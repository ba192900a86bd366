#include "presentation/loading/LoadingUI.h"

#include <nlohmann/json.hpp>

#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "hosted/Analytics.h"
#include "match/GameManager.h"
#include "network/NetworkRunner.h"
#include "presentation/AtlasManager.h"
#include "scenes/GameSceneManager.h"
#include "tasks/Waits.h"

namespace Orvanta {

REGISTER_COMPONENT(LoadingUI)

void LoadingUI::OnCreated() {
    _titlePicture.Set(AtlasManager::GetSprite("title"));
}

void LoadingUI::Show(const Json& record) {
    _sceneToLoad = record.value("scene", "");
    Analytics::LogEvent("screen_view", {{"screen_name", "LoadingUI"}, {"screen_class", _sceneToLoad}});
    OnEvent(SceneProgressEvent{});  // resets the progress
    Object().SetActive(true);
    UpdateUI();
}

// Shows information that fits the match, or the title picture if there is no match. This function is called
// in each frame, because the match is only known when its session has begun.
void LoadingUI::UpdateUI() {
    const NetworkRunner* session = NetworkRunner::Current();
    // A session that is ending still belongs to the last match.
    const bool hasBegun = session && !session->IsEnding();
    const NetworkRoomInfo room = hasBegun ? GameManager::Room() : NetworkRoomInfo();
    const bool isMatch = _sceneToLoad == "Level" && !room.MapName.Empty();
    const bool isStageOrTimeAttack =
        room.MatchType == MatchType::TimeAttack || room.MatchType == MatchType::Stage;
    const bool isEndlessRun = IsChallengeMatch(room.MatchType);
    _title.SetActive(!isMatch);
    _stage->Object().SetActive(isMatch && isStageOrTimeAttack);
    _endlessRun->Object().SetActive(isMatch && isEndlessRun);
    _gameInfo->Object().SetActive(isMatch && !isStageOrTimeAttack && !isEndlessRun);
    _txtProgress.Set(ProgressText());
}

std::string LoadingUI::ProgressText() const {
    const NetworkRunner* session = NetworkRunner::Current();
    const bool hasLoaded = _progress >= 1 || GameSceneManager::CurrentSceneType() != SceneType::LOADING;
    const bool hasOtherPeers = session && session->Mode() != SessionMode::Single;
    if (hasLoaded && hasOtherPeers) return LocalizationManager::Get("waiting_for_runners");
    return _progress > 0 ? Format("{0}%", int(100 * _progress)) : LocalizationManager::Get("loading");
}

Task<> LoadingUI::ShowParticipants() {
    constexpr double readingTime = 1.2;  // seconds
    if (_gameInfo->Active()) co_await UnscaledDelay(readingTime);
}

void LoadingUI::OnEvent(const SceneProgressEvent& progress) {
    _progress = progress.Progress;
    _progressBar.SetValueSilently(progress.Progress);
}

}  // namespace Orvanta
