#include "presentation/popups/AnnouncementUI.h"

#include "account/AuthManager.h"
#include "account/PlayerAccount.h"
#include "presentation/UIManager.h"
#include "scenes/GameSceneManager.h"
#include "storage/Preferences.h"
#include "tasks/Waits.h"

namespace Orvanta {

REGISTER_COMPONENT(AnnouncementUI)

void AnnouncementUI::OnCreated() {
    _closeBtn.Clicked().Add(*this, &AnnouncementUI::OnClickClose);
}

void AnnouncementUI::Open(std::string_view message, std::function<void()> onClose, bool replacesOthers) {
    AnnouncementUI* screen = UIManager::Instance().GetUI<AnnouncementUI>();
    if (!screen) return;
    if (replacesOthers) screen->_queue.clear();
    screen->_queue.push_back({std::string(message), std::move(onClose)});
    if (replacesOthers || !screen->Active()) screen->Display();
}

void AnnouncementUI::ClearQueue() {
    AnnouncementUI* screen = UIManager::Instance().GetUI<AnnouncementUI>();
    if (!screen) return;
    screen->_queue.clear();
    UIManager::Instance().CloseUI<AnnouncementUI>();
}

void AnnouncementUI::LoadTitleScene() {
    GameSceneManager::SetGameScene(SceneType::TITLE);
    ClearQueue();
    AuthManager::Instance().SignOut();
    // With this preference, the title waits until the player presses a button. That is meant for a sign-out
    // in the settings. After an error, the title should sign in again at once.
    Preferences().Delete(PlayerAccount::AutoSignInDisabled);
}

void AnnouncementUI::LoadLobbyScene() {
    GameSceneManager::SetGameScene(SceneType::LOBBY);
    ClearQueue();
}

void AnnouncementUI::Display() {
    _messageTxt.Set(_queue.front().Message);
    UIManager::Instance().OpenUI<AnnouncementUI>();
    _buttonDelay.Stop();
    _buttonDelay = EnableCloseButton();
}

// Enables the button after a delay. The delay is in real time, because the game may be in slow motion.
Routine AnnouncementUI::EnableCloseButton() {
    _closeBtn.SetInteractable(false);
    co_await UnscaledDelay(_buttonEnableTime);
    _closeBtn.SetInteractable(true);
}

void AnnouncementUI::OnClickClose() {
    UIManager::Instance().CloseUI<AnnouncementUI>();
}

// Removes the message from the queue before calling its callback, because the callback may open another
// message.
void AnnouncementUI::OnClose() {
    if (_queue.empty()) return;
    const std::function<void()> onClose = std::move(_queue.front().OnClose);
    _queue.pop_front();
    if (onClose) onClose();
    if (!_queue.empty() && !Active()) Display();
}

}  // namespace Orvanta
