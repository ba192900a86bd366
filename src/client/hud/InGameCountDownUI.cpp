#include "hud/InGameCountDownUI.h"

#include <nlohmann/json.hpp>

#include "data/localization/LocalizationManager.h"
#include "data/maps/MapTitle.h"
#include "interfaces/Sounds.h"
#include "match/GameManager.h"
#include "match/GameModeManager.h"
#include "tasks/Waits.h"

namespace Orvanta {

REGISTER_COMPONENT(InGameCountDownUI)

static bool IsTimeAttack() {
    return GameModeManager::Instance().ModeType() == ModeType::TimeAttack;
}

float InGameCountDownUI::CountdownFrom() const {
    if (GameManager::IsTraining()) return 0;
    if (IsTimeAttack()) return _lookAtGoalTime;
    return CountdownSeconds + (_isPlayerInfoSeen ? 0 : _playerInfoTime);
}

void InGameCountDownUI::Show(const Json& record) {
    if (GameManager::IsTraining()) return;  // the first lesson starts without a countdown
    IBaseUI::Show(record);
    _count.SetActive(false);
    _go.SetActive(false);
    _playerInfo.SetActive(!_isPlayerInfoSeen);
    if (!_isPlayerInfoSeen) ShowMapInfo();
    Countdown(record.value("seconds", CountdownFrom()));
}

void InGameCountDownUI::OnDisabled() {
    StopListening();
    StopRoutines(*this);
}

static std::string DescriptionOf(MatchType match) {
    if (match == MatchType::Stage) return LocalizationManager::Get("countdown_desc_stage");
    if (IsChallengeMatch(match)) return LocalizationManager::Get("countdown_desc_endless");
    return LocalizationManager::Get("countdown_desc_community");
}

void InGameCountDownUI::ShowMapInfo() {
    _isPlayerInfoSeen = true;
    const NetworkRoomInfo room = GameManager::Room();
    _textMapName.SetPlainText(MapTitle(room.MapCreatorId, room.MapName));
    _textMapCreator.SetPlainText(std::string(room.MapCreatorTag));
    _textMapCreator.SetActive(!room.MapCreatorTag.Empty());
    // The key of the text about a mode is the name of the mode's icon with _desc, for example mode_goal_desc.
    const std::string rulesKey = GetModeIconPath(GameModeManager::Instance().ModeType()) + "_desc";
    _textMapModeDescription.Set(Format(DescriptionOf(room.MatchType), LocalizationManager::Get(rulesKey)));
}

// Counts down to the start, except in a time attack, because the camera then shows the goal.
Routine InGameCountDownUI::Countdown(float secondsUntilStart) {
    if (IsTimeAttack()) co_return;
    const float playerInfoSeconds = secondsUntilStart - CountdownSeconds;
    co_await Delay(playerInfoSeconds);
    _playerInfo.SetActive(false);
    _count.SetActive(true);
    for (int left = CountdownSeconds; left > 0; --left) {
        _count.Set(std::to_string(left));
        _count.Play("Beat");
        Sounds->Play(SoundName::Countdown, SameClipPlayType::StopAndPlay);
        co_await Delay(1);
    }
}

void InGameCountDownUI::OnEvent(const GamePhaseChangedEvent& event) {
    StopRoutines(*this);
    if (event.Phase == GamePhase::Running)
        Go();
    else
        Hide();
}

// Shows "Go!" for a moment, and then hides this screen.
Routine InGameCountDownUI::Go() {
    _playerInfo.SetActive(false);
    _count.SetActive(false);
    _go.SetActive(true);
    _go.Play("Beat");
    Sounds->Play(SoundName::Go, SameClipPlayType::StopAndPlay);
    constexpr double displayTime = 0.8;  // seconds
    co_await Delay(displayTime);
    Hide();
}

}  // namespace Orvanta
