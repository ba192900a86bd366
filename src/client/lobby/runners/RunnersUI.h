#pragma once

#include "lobby/gallery/GalleryController.h"
#include "lobby/levels/MasteryInfoUI.h"
#include "lobby/runners/RunnerSlot.h"
#include "lobby/runners/RunnerUpgradeBasicUI.h"
#include "lobby/runners/RunnersBackground.h"
#include "lobby/runners/SkinSlotUI.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

struct RunnerProgress;

// The screen of all runners. The player can look at a runner, change skins, upgrade and buy runners, and
// select one for the next race.
class RunnersUI final : public IBaseUI, Listener<RunnerUIEvent> {
private:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    Task<> OnOpen() override;
    void OnClose() override;
    void Refresh() override;
    void OnEvent(const RunnerUIEvent& event) override;

    void Focus(int heroId, int skinId);
    void ShowFocusedInfo(int heroId, int skinId);
    void ShowProgress(const RunnerProgress& runner);
    void RefreshSelectButton(int heroId);
    void ShowRunnerImage(bool show);
    void OpenUpgradeUI();
    static void UpdateSelectHeroToNetLobby();

    Task<> OnClickSelect();
    static void CloseWithTransition();

    GalleryControlData _runnerGalleryData;
    TEMPLATE_FIELDS(_runnerGalleryData)

    int _focusedHeroId = 0;  // the runner that is shown, who needn't be the selected one

    Button _btnRunnersBack, _btnRunnersSelect, _btnSkillInfo, _btnRankUp;
    Toggle _toggleShowRunnerImg;
    Text _heroName, _heroNickname, _selectBtnText, _priceText, _skillName, _cards;
    Image _runnerImage, _runnerSkillImage, _priceIcon;
    Widget _rankUpMark;
    Ref<RunnerUpgradeBasicUI> _runnerUpgradeBasicUI;
    Ref<MasteryInfoUI> _masteryInfoUI;
    Ref<RunnersListUI> _runnerListUI;
    Ref<SkinUI> _skinUI;
    Ref<RunnersBackground> _background;
    BIND(_btnRunnersBack, _btnRunnersSelect, _btnSkillInfo, _btnRankUp, _toggleShowRunnerImg, _heroName,
        _heroNickname, _selectBtnText, _priceText, _skillName, _cards, _runnerImage, _runnerSkillImage,
        _priceIcon, _rankUpMark, _runnerUpgradeBasicUI, _masteryInfoUI, _runnerListUI, _skinUI, _background)
};

}  // namespace Orvanta
