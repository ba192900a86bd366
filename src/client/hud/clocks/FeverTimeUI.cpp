#include "data/constants/MovementConsts.h"
#include "interfaces/Sounds.h"
#include "match/FeverTimeEvent.h"
#include "match/phases/GamePhaseChangedEvent.h"
#include "presentation/IBaseUI.h"
#include "tasks/Waits.h"

namespace Orvanta {

// Shows a banner and plays other music when only two runners are left.
class FeverTimeUI final : public IBaseUI, Listeners<FeverTimeEvent, GamePhaseChangedEvent> {
    bool IsAlwaysThere() const override { return true; }
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override;
    void OnEvent(const FeverTimeEvent& event) override;
    void OnEvent(const GamePhaseChangedEvent& event) override;

    Task<> Begin(CancelToken cancel);
    void End();

    Widget _banner;
    BIND(_banner)
    CancelSource _cancellationTokenSource;

    static constexpr int NoSound = -1;
    int _musicId = NoSound;  // the result of Sounds->Play while the music plays
};
REGISTER_COMPONENT(FeverTimeUI)

void FeverTimeUI::OnDisabled() {
    StopListening();
    End();
}

void FeverTimeUI::OnEvent(const FeverTimeEvent& event) {
    End();
    if (event.EventType == FeverTimeEvent::E::On) Begin(_cancellationTokenSource.Token());
}

void FeverTimeUI::OnEvent(const GamePhaseChangedEvent& event) {
    // A client can miss the phase RoundResult, or receive it before the deaths that start fever time.
    const bool isRoundOver = event.Phase == GamePhase::RoundResult || event.Phase == GamePhase::Countdown;
    if (isRoundOver || IsDecided(event.Phase)) End();
}

Task<> FeverTimeUI::Begin(CancelToken cancel) {
    co_await Delay(DataManager::SystemConsts->FeverTimeDelay, cancel);
    Sounds->StopAllMusic();
    _musicId = Sounds->Play(SoundName::FeverMusic, SameClipPlayType::StopAndPlay);
    _banner.SetActive(true);
    _banner.Play("On");
}

void FeverTimeUI::End() {
    _cancellationTokenSource.Cancel();
    _cancellationTokenSource = {};
    if (_musicId != NoSound) Sounds->StopAllMusic();
    _musicId = NoSound;
    _banner.SetActive(false);
}

}  // namespace Orvanta
