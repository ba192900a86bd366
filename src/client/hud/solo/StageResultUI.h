#pragma once

#include "account/StageEntriesCache.h"
#include "data/localization/LocalizationManager.h"
#include "events/EventBus.h"
#include "hud/results/ResultUI.h"
#include "tasks/Routine.h"

namespace Orvanta {

// The result of a stage, with buttons to run it again, to go on to the next one or to return to the lobby.
// The runner celebrates beside it.
class StageResultUI final : public ResultUI, Listener<StagesChangedEvent> {
    void OnCreated() override;
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override;
    void Show(const Json& record) override;
    void ShowRun(float time, int coins);
    void Refresh() override { SetInteractableAllButtons(true); }
    void OnEvent(const StagesChangedEvent& event) override;

    Routine ShowCoins(int coins);
    void SetInteractableAllButtons(bool interactable) const;
    void OnClickLobby() override;
    void Retry();
    // Returns the stage to which _btnNext leads. Null if it leads to the lobby, which then offers other
    // stages.
    const Commons::MapEntry* NextStage() const;
    void Next();
    void Play(const Commons::MapEntry& stage, LocalizationKey failure) const;

    Commons::MapEntry _stage;
    // True if this run has unlocked the stages of the other themes. The lobby announces that, so the only
    // enabled button leads to the lobby.
    bool _isNeedToAnnounceUnlockContent = false;

    Text _txtTitle, _txtStageName, _txtStageDesc, _txtClearTime, _txtPlace;
    Widget _layerBest;
    Button _btnRetry, _btnNext, _btnReturnToLobby;
    BIND(_txtTitle, _txtStageName, _txtStageDesc, _txtClearTime, _txtPlace, _layerBest, _btnRetry, _btnNext,
        _btnReturnToLobby)
};

}  // namespace Orvanta
