/*
 * Draws the waiting room before a race. OnUpdate copies the state of the Gathering and of the
 * local participant into the clock, the button's label and the list of ready names, while the
 * marks above the runners are placed when the frame ends. The button and the ready key both call
 * Gathering::ToggleReady and change no text themselves. The screen follows once OnUpdate and
 * Refresh read a different Participant::Ready.
 */
#include <cmath>

#include "app/GameWindow.h"
#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "events/EventBus.h"
#include "hud/level/OnScreen.h"
#include "hud/level/ViewPerObject.h"
#include "match/hud/HudEvents.h"
#include "match/launch/Gathering.h"
#include "match/players/AgentManager.h"
#include "match/players/PlayerManager.h"
#include "network/NetworkRunner.h"
#include "presentation/IBaseUI.h"
#include "presentation/InputPlayerActions.h"
#include "simulation/hero/OVHeroController.h"

namespace Orvanta {

namespace {

// A mark above the name of a runner whose player is ready to start.
class ReadyupIndicator final : public View {
public:
    void Refresh(const OVHeroController& runner) {
        constexpr float aboveName = 3.2f;
        const Participant* player = PlayerManager::Get(runner.GetPlayerRef());
        // A runner without a participant counts as not ready, because Get can return null.
        Self().SetSetting("ready", player && player->Ready);
        const OnScreen onScreen(runner.Object().Position() + Vector3{0, aboveName});
        Self().SetScreenPoint(onScreen.Point);
        Self().SetScale(onScreen.Scale);
    }
};
REGISTER_COMPONENT(ReadyupIndicator)

}  // namespace

// The screen of the waiting room: shows how long the race still waits for players, and who is ready to start.
class GameLobbyUI final : public IBaseUI, Listeners<FrameEndedEvent, ReadyKeyEvent> {
    bool IsAlwaysThere() const override { return true; }
    void OnCreated() override {
        _btnReady.Clicked().Add([] { Gathering::ToggleReady(); });
    }
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    // Placing the marks here rather than in OnUpdate keeps them from trailing behind the runners
    // by one camera movement. The texts don't depend on the camera, so OnUpdate can set them
    // earlier.
    void OnEvent(const FrameEndedEvent&) override {
        _indicators.Update(AgentManager::AllAgents(), Self(),
            [](auto& indicator, const auto& runner) { indicator.Refresh(runner); });
    }
    void OnEvent(const ReadyKeyEvent&) override { Gathering::ToggleReady(); }
    void OnUpdate() override;
    static const char* ReadyButtonTextKey(const Participant& self);

    Button _btnReady;
    Text _txtClock, _txtReadyPlayers;
    BIND(_btnReady, _txtClock, _txtReadyPlayers)
    ViewPerObject<ReadyupIndicator, OVHeroController> _indicators;
};
REGISTER_COMPONENT(GameLobbyUI)

// The host's button starts the race. The other players only say whether they are ready.
const char* GameLobbyUI::ReadyButtonTextKey(const Participant& self) {
    if (self.HasStateAuthority()) return "game_lobby_start";
    // The label names what a click will do, not the current state: a player who is ready gets the
    // text for taking it back.
    return self.Ready ? "game_lobby_not_ready" : "game_lobby_ready";
}

void GameLobbyUI::OnUpdate() {
    const Gathering* gathering = Gathering::Instance->Get();
    const Participant* self = PlayerManager::Local();
    // Until the gathering has spawned and the local participant exists, there is nothing to read,
    // so the texts stay as they are.
    if (!gathering || !gathering->IsSpawned() || !self) return;
    // Rounds up, so that 0.2 seconds still shows as 1 and the clock reaches 0 only when no time is
    // left.
    const int seconds = int(std::ceil(gathering->SecondsLeft()));
    // Before the first client arrives, a text without a number replaces the countdown.
    _txtClock.Set(gathering->WaitsForFirstClient()
                      ? LocalizationManager::Get("waiting_for_runners")
                      : Format(LocalizationManager::Get("game_lobby_clock"), seconds));
    Text(_btnReady.Object()).Set(LocalizationManager::Get(ReadyButtonTextKey(*self)));

    std::vector<std::string> readyPlayers;
    for (const Participant* player : Gathering::HumanPlayers())
        if (player->Ready) readyPlayers.push_back(player->PlayerName.Get());
    // Without this, the phrase would appear with no names behind it while nobody is ready. Two
    // ready players A and B give "A, B".
    _txtReadyPlayers.SetActive(!readyPlayers.empty());
    _txtReadyPlayers.SetPlainText(
        Format(LocalizationManager::Get("game_lobby_who"), Join(readyPlayers, ", ")));
}

}  // namespace Orvanta
