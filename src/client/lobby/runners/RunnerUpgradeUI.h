/*
 * Fills the popup for one runner, whose id RefreshUI stores. The skill is written then, while the
 * level, the values and the upgrade button are redrawn by ShowProgress whenever an account sync
 * event arrives and the popup is enabled. An upgrade therefore needn't redraw the numbers itself:
 * the synced account does it.
 */
#pragma once

#include "account/UserData.h"
#include "events/EventBus.h"
#include "lobby/deck/SkillViewStatListUI.h"
#include "lobby/runners/RunnerStarsIndicatorUI.h"
#include "lobby/runners/RunnerUpgradeDescriptionUI.h"
#include "lobby/runners/SkinPreviewRotator.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// Shows a runner's skill, levels and next upgrade, with the runner's values before and after the upgrade.
class RunnerUpgradeUI final : public IBaseUI, Listener<UserDataSyncEvent> {
public:
    // Call this after opening the popup, since opening alone picks no runner. It turns `countsUp`
    // off, so that a newly shown runner's values don't count up from those of the runner before.
    void RefreshUI(int heroId);

private:
    bool IsOverlay() const override { return true; }
    void OnCreated() override;
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    void OnEvent(const UserDataSyncEvent& /*account*/) override { ShowProgress(); }
    void OnClose() override;

    void ShowSkill() const;
    void ShowProgress();
    void ShowSkillUpgrades(int reachedLevel) const;
    void ShowLevels(int reachedLevel) const;
    void ShowUpgradeButton() const;
    void OnClickUpgrade();
    Task<> SyncUpgrade();

    int _heroId = 0;

    Button _btnClose, _btnUpgrade;
    Text _heroNameText, _levelText, _skillNameText, _skillDescText, _upgradeText, _costText;
    Image _skillIconImage;
    Widget _life, _skillCooldown, _cost;
    std::vector<Widget> _layerSkillUpgradeStars;
    Ref<RunnerStarsIndicatorUI> _stars;
    Ref<SkillViewStatListUI> _stats;
    Ref<RunnerLevelsUI> _descriptionUIs;
    Ref<SkinPreviewRotator> _model;
    BIND(_btnClose, _btnUpgrade, _heroNameText, _levelText, _skillNameText, _skillDescText, _upgradeText,
        _costText, _skillIconImage, _life, _skillCooldown, _cost, _layerSkillUpgradeStars, _stars, _stats,
        _descriptionUIs, _model)
};

}  // namespace Orvanta
