#include <cmath>

#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "match/hud/HudEvents.h"
#include "match/launch/Gathering.h"
#include "match/players/PlayerManager.h"
#include "network/NetworkRunner.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// Before a race with others: how long they are still waited for, and who would rather begin.
class GameLobbyUI final : public IBaseUI {
    bool IsAlwaysThere() const override { return true; }
    void OnCreated() override {
        _btnReady.Clicked().Add([] { Gathering::ToggleReady(); });
    }
    void OnUpdate() override;
    static const char* WhatToSay(const Participant& self);

    Button _btnReady;
    Text _txtClock, _txtWho;
    BIND(_btnReady, _txtClock, _txtWho)
};
REGISTER_COMPONENT(GameLobbyUI)

// The host has the last word.
const char* GameLobbyUI::WhatToSay(const Participant& self) {
    if (self.HasStateAuthority()) return "game_lobby_start";
    return self.Ready ? "game_lobby_not_ready" : "game_lobby_ready";
}

void GameLobbyUI::OnUpdate() {
    const Gathering* all = Gathering::Instance->Get();
    const Participant* self = PlayerManager::Local();
    if (!all || !all->IsSpawned() || !self) return;
    const int seconds = int(std::ceil(all->SecondsLeft()));
    _txtClock.Set(Format(LocalizationManager::Get("game_lobby_clock"), seconds));
    Text(_btnReady.Object()).Set(LocalizationManager::Get(WhatToSay(*self)));

    std::string ready;
    for (const Participant* one : Gathering::People())
        if (one->Ready) ready += (ready.empty() ? "" : ", ") + std::string(one->PlayerName.Get());
    _txtWho.SetActive(!ready.empty());
    _txtWho.SetName(Format(LocalizationManager::Get("game_lobby_who"), ready));
}

}  // namespace Orvanta
