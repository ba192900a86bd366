#include "lobby/runners/RunnerUpgradeUI.h"

#include <algorithm>

#include "account/FrontendServiceClient.h"
#include "account/UserDataManager.h"
#include "calls/Hero.h"
#include "core/Text.h"
#include "data/heroes/CharacterSkinData.h"
#include "data/skills/SkillData.h"
#include "interfaces/PopupOnError.h"
#include "interfaces/Sounds.h"
#include "lobby/runners/RunnerProgress.h"
#include "lobby/runners/RunnerUIEvent.h"
#include "lobby/shop/ShopUI.h"
#include "presentation/AtlasManager.h"
#include "presentation/UIManager.h"
#include "presentation/popups/CommonLoadingUI.h"

namespace Orvanta {

REGISTER_COMPONENT(RunnerUpgradeUI)

void RunnerUpgradeUI::OnCreated() {
    _btnClose.Clicked().Add([] { UIManager::Instance().CloseUI<RunnerUpgradeUI>(); });
    _btnUpgrade.Clicked().Add(*this, &RunnerUpgradeUI::OnClickUpgrade);
}

void RunnerUpgradeUI::RefreshUI(int heroId) {
    _heroId = heroId;
    Self().SetSetting("countsUp", false);
    ShowSkill();
    ShowProgress();
    const int skinId = UserDataManager::Instance().UserData.GetHeroEquippedSkin(heroId);
    if (const CharacterSkinData* skin = DataManager::GetSkin(skinId, heroId))
        _model->ApplyModel(skin->LobbyAssetPath);
    _model->Self().Play("Perform");
}

void RunnerUpgradeUI::ShowSkill() const {
    const HeroData& hero = DataManager::Heroes[_heroId];
    _heroNameText.Set(hero.FullName());
    const SkillData* skill = DataManager::Skills.Find(hero.SkillId);
    if (!skill) return;
    _skillNameText.Set(skill->FullName());
    _skillDescText.Set(skill->Desc());
    _skillIconImage.Set(AtlasManager::GetSprite(skill->IconPath));
}

// Returns the seconds until the skill gauge has recovered the skill's cost, cut off after two decimals.
static double SkillCooldownSeconds(const HeroLevelData& level) {
    const int hundredths = int(level.SkillCost / level.SkillRecovery * 100);
    return hundredths / 100.;
}

// Shows the runner's level, the values at this and the next level, and the button that upgrades the runner.
void RunnerUpgradeUI::ShowProgress() {
    const RunnerProgress runner(_heroId);
    const int nextLevel = runner.IsMaxLevel ? runner.Level : runner.Level + 1;
    const HeroLevelData* values = DataManager::GetHeroLevelData(_heroId, runner.Level);
    const HeroLevelData* nextValues = DataManager::GetHeroLevelData(_heroId, nextLevel);
    if (!runner.Hero || !values || !nextValues) return;
    _levelText.Set(Format(LocalizationManager::Get("runner_level"), runner.Level));
    _life.SetSetting("value", int(values->MaxHp));
    _life.SetSetting("next", int(nextValues->MaxHp));
    _skillCooldown.SetSetting("value", SkillCooldownSeconds(*values));
    _skillCooldown.SetSetting("next", SkillCooldownSeconds(*nextValues));
    _stats->ShowStatList(runner.Hero->SkillId, runner.Level, nextLevel);

    // If the player doesn't own the runner yet, runner.Level is 1, but no level has been reached.
    const int reachedLevel = runner.IsOwned ? runner.Level : 0;
    _stars->ShowCurrentStars(reachedLevel);
    ShowSkillUpgrades(reachedLevel);
    ShowLevels(reachedLevel);
    ShowUpgradeButton();
}

// Shows a star for each upgrade of the runner's skill: bright if the runner has reached it, else pale.
void RunnerUpgradeUI::ShowSkillUpgrades(int reachedLevel) const {
    constexpr float missingStarOpacity = 0.25f;
    size_t upgradeCount = 0;
    for (const auto& [level, row] : DataManager::HeroesLevelData[_heroId])
        if (row.SkillUpgradeStar && level <= reachedLevel) ++upgradeCount;
    for (size_t i = 0; i < _layerSkillUpgradeStars.size(); ++i)
        _layerSkillUpgradeStars[i].SetOpacity(i < upgradeCount ? 1 : missingStarOpacity);
}

// Lists what each of the runner's levels brings, and scrolls to the level that the player has reached.
void RunnerUpgradeUI::ShowLevels(int reachedLevel) const {
    std::vector<RunnerUpgradeDescriptionUI::Record> records;
    for (const auto& [level, row] : DataManager::HeroesLevelData[_heroId])
        records.push_back({.Level = &row, .ReachedLevel = reachedLevel});
    _descriptionUIs->SetData(std::move(records));
    const int shownLevel = std::max(reachedLevel, 1);
    _descriptionUIs->ScrollTo(size_t(shownLevel - 1));  // the first record is level 1
}

static std::string UpgradeButtonText(const RunnerProgress& runner) {
    if (!runner.IsOwned) return LocalizationManager::Get("runner_not_owned");
    if (runner.IsMaxLevel) return LocalizationManager::Get(LocalizationKey::UI_PROGRESS_MAX);
    return LocalizationManager::Get(LocalizationKey::UI_UPGRADE_BUTTON);
}

void RunnerUpgradeUI::ShowUpgradeButton() const {
    const RunnerProgress runner(_heroId);
    const bool isUpgradable = runner.IsOwned && runner.Hero->Playable && !runner.IsMaxLevel;
    _btnUpgrade.SetInteractable(isUpgradable);
    _upgradeText.Set(UpgradeButtonText(runner));
    _cost.SetActive(isUpgradable);
    _costText.Set(runner.CostText());
    Self().SetSetting("affordable", runner.CanUpgrade());
}

void RunnerUpgradeUI::OnClickUpgrade() {
    const RunnerProgress runner(_heroId);
    if (runner.IsMaxLevel) return Screens->Announce(LocalizationManager::Get("runner_ui_upgrade_max_level"));
    if (!runner.CanUpgrade())
        return ShopUI::AskToVisit(LocalizationManager::Get("runner_ui_upgrade_not_enough"), [] {
            UIManager::Instance().CloseUI<RunnerUpgradeUI>();
            ShopUI::Open(ShopTabType::Currency);
        });
    Utils::PopupOnErrorAsync(SyncUpgrade(), LocalizationManager::Get("runner_upgrade_failed"));
}

// Requests the upgrade from the backend. When the response has updated the account, ShowProgress displays the
// new values. Because of `countsUp`, the QML file counts from the old values up to the new ones.
Task<> RunnerUpgradeUI::SyncUpgrade() {
    const CommonLoadingUI::Shown waiting;
    Self().SetSetting("countsUp", true);
    Frontend::UpgradeHeroRequest request;
    request.set_heroid(std::to_string(_heroId));
    const auto upgrade = FrontendServiceClient::Instance().Call(Calls::Hero::UpgradeHero, request);
    co_await upgrade;
    Sounds->Play(SoundName::Upgrade, SameClipPlayType::StopAndPlay);
    Self().Play("Upgraded");
    _stars->ShowRankUpStars(RunnerProgress(_heroId).Level);
    _stats->PlayUpgradeAnimation();
    _model->Self().Play("Cheer");
    RunnerUIEvent::Trigger(RunnerUIEvent::E::UpgradeRunner, _heroId);
}

void RunnerUpgradeUI::OnClose() {
    _model->Self().Stop("Perform");
    _model->ApplyModel("");
}

}  // namespace Orvanta
