#include "account/FrontendServiceClient.h"
#include "core/Log.h"
#include "data/localization/LocalizationManager.h"
#include "lobby/LobbyUI.h"
#include "lobby/TopFrameUI.h"
#include "online/OnlineSessionManager.h"
#include "ports/Sounds.h"
#include "race/Races.h"
#include "scenes/GameSceneBase.h"
#include "scenes/GameSceneManager.h"
#include "tasks/Waits.h"

namespace Orvanta {

// Where the player is between two races. By the time that he sees it, his account is as new as it can be.
class LobbyScene final : public GameSceneBase {
    Routine Load() override;
    Routine Init() override;
    void NetworkSpawnReady() override;
    static Task<> SyncUserData();

    bool _hasAccount = false;
};
REGISTER_COMPONENT(LobbyScene)

constexpr int LobbyMusic = 10002;

Task<> LobbyScene::SyncUserData() {
    const Task<> signIn = AuthManager::Instance().AnonymousSignin();
    co_await signIn;
    FrontendServiceClient& backend = FrontendServiceClient::Instance();
    const Task<> sync = backend.Sync();
    co_await sync;
    const Task<> catalog = backend.GetCatalog(), layout = backend.GetLayout();
    co_await All(catalog, layout);
}

Routine LobbyScene::Load() {
    constexpr double patience = 30;  // seconds
    if (Races::AreOn()) co_return;
    const Task<> sync = Within(patience, SyncUserData());
    try {
        co_await sync;
        _hasAccount = true;
    } catch (...) {
        LogCurrentException("The lobby knows nothing of the account");
    }
}

Routine LobbyScene::Init() {
    if (Races::AreOn()) co_return;
    TopFrameUI::Active(true);
    UIManager::Instance().OpenUI<LobbyUI>();
    if (_hasAccount) {
        OnlineSessionManager::Instance().ConnectSessionStream();
        co_return;
    }
    const auto startOver = [] { GameSceneManager::SetGameScene(SceneType::TITLE); };
    Screens->Announce(
        LocalizationManager::Get(LocalizationKey::ERROR_MSG_FAILED_TO_INIT_LOBBY), startOver, true);
}

void LobbyScene::NetworkSpawnReady() {
    if (!Races::AreOn()) Sounds->Play(LobbyMusic, SameClipPlayType::StopAndPlay);
}

}  // namespace Orvanta
