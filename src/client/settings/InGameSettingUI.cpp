#include "settings/InGameSettingUI.h"

#include "app/GameWindow.h"
#include "data/localization/LocalizationManager.h"
#include "match/GameManager.h"
#include "network/NetworkRunner.h"
#include "presentation/UIManager.h"
#include "scenes/GameSceneManager.h"
#include "settings/InGameConfigUI.h"
#include "simulation/OV.h"

namespace Orvanta {

REGISTER_COMPONENT(InGameSettingUI)

// Returns true in races, but for example also in the waiting room and in the level editor.
static bool IsInLevel() {
    const SceneType scene = GameSceneManager::CurrentSceneType();
    return scene != SceneType::TITLE && scene != SceneType::LOBBY;
}

// Returns the question that the menu asks. It depends on whether the player would leave the game, the level
// editor or a race.
static std::string Description() {
    if (!IsInLevel()) return LocalizationManager::Get("ingame_setting_outgame_desc");
    if (GameSceneManager::IsEditorScene()) return LocalizationManager::Get("ingame_setting_editor_desc");
    return LocalizationManager::Get(
        GameManager::HostsOthers() ? "ingame_setting_host_desc" : "ingame_setting_ingame_desc");
}

void InGameSettingUI::OnCreated() {
    _btnReturnToLobby.Clicked().Add(*this, &InGameSettingUI::OnReturnToLobbyClicked);
    _btnControls.Clicked().Add(*this, &InGameSettingUI::OnControlsClicked);
    _btnClose.Clicked().Add(*this, &InGameSettingUI::OnCloseClicked);
}

void InGameSettingUI::OnEnabled() {
    StartListening();
    _txtDesc.Set(Description());
    _btnControls.SetActive(InGameConfigUI::HasUsefulSettings());
    const std::string continueText = LocalizationManager::Get(
        GameSceneManager::IsEditorScene() ? "ingame_setting_go_on_building" : "ingame_setting_resume");
    Text(_btnClose.Object()).Set(continueText);
    const std::string leaveText =
        LocalizationManager::Get(IsInLevel() ? "ingame_setting_returntolobby" : "ingame_setting_quitgame");
    Text(_btnReturnToLobby.Object()).Set(leaveText);
}

// Closes the menu when the match is decided, because the result screen then leads back to the lobby.
void InGameSettingUI::OnEvent(const GamePhaseChangedEvent& event) {
    if (IsDecided(event.Phase)) OnCloseClicked();
}

void InGameSettingUI::OnReturnToLobbyClicked() {
    OnCloseClicked();
    if (!IsInLevel()) return Window().Quit();  // the button's text is then "Quit", see OnEnabled
    if (IGamePhaseManager* phases = OV::GamePhaseManager->Get()) phases->ChangeState(GamePhase::None);
    // Despite its name, GameManager::Restart ends the session. The lobby opens when the session has ended.
    // Without a session, only the scene has to change.
    if (HasEnded(NetworkRunner::Current()))
        GameSceneManager::SetGameScene(SceneType::LOBBY);
    else
        GameManager::Restart(GameManager::ShutdownReason_ReturnToLobby);
}

void InGameSettingUI::OnControlsClicked() {
    OnCloseClicked();
    UIManager::Instance().OpenUI<InGameConfigUI>();
}

void InGameSettingUI::OnCloseClicked() {
    UIManager::Instance().CloseUI<InGameSettingUI>();
}

}  // namespace Orvanta
