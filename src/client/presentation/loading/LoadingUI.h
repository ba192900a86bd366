#pragma once

#include "events/EventBus.h"
#include "presentation/IBaseUI.h"
#include "presentation/loading/LoadingEndlessRunUI.h"
#include "presentation/loading/LoadingGameInfoUI.h"
#include "presentation/loading/LoadingStageUI.h"
#include "scenes/SceneLoadingEvents.h"

namespace Orvanta {

// Covers the screen while a scene is loading. Shows the progress, and information about the next match.
class LoadingUI final : public IBaseUI, Listener<SceneProgressEvent> {
public:
    // Waits while the player reads who takes part in the race. Doesn't wait if the screen shows no
    // participants.
    Task<> ShowParticipants();

private:
    bool IsCache() const override { return true; }
    bool IsOverlay() const override { return true; }
    void OnCreated() override;
    void Show(const Json& record) override;  // {"scene": "Level"}
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    void OnUpdate() override { UpdateUI(); }
    void OnEvent(const SceneProgressEvent& progress) override;
    void UpdateUI();
    std::string ProgressText() const;

    std::string _sceneToLoad;
    float _progress = 0;  // from 0 to 1

    Image _titlePicture;
    Widget _title;
    Slider _progressBar;
    Text _txtProgress;
    Ref<LoadingGameInfoUI> _gameInfo;
    Ref<LoadingStageUI> _stage;
    Ref<LoadingEndlessRunUI> _endlessRun;
    BIND(_titlePicture, _title, _progressBar, _txtProgress, _gameInfo, _stage, _endlessRun)
};

}  // namespace Orvanta
