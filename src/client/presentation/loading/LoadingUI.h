#pragma once

#include "events/EventBus.h"
#include "presentation/IBaseUI.h"
#include "presentation/loading/LoadingGameInfoUI.h"
#include "presentation/loading/LoadingStageUI.h"
#include "scenes/SceneLoadingEvents.h"

namespace Orvanta {

// Stands in front of everything while a scene comes: what and whom to look forward to, and how far it is.
class LoadingUI final : public IBaseUI, Listener<SceneProgressEvent> {
    bool IsCache() const override { return true; }
    void Show(const Json& record) override;  // {"scene": "Level"}
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    void OnUpdate() override { UpdateUI(); }
    void OnEvent(const SceneProgressEvent& progress) override;
    void UpdateUI();

    std::string _sceneToLoad;

    Slider _progressBar;
    Text _txtProgress;
    Ref<LoadingGameInfoUI> _gameInfo;
    Ref<LoadingStageUI> _stage;
    BIND(_progressBar, _txtProgress, _gameInfo, _stage)
};

}  // namespace Orvanta
