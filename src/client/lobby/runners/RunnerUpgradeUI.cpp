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
#include "lobby/runners/RunnerOffer.h"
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
    Self().SetSetting("counts", 0);
    ShowSkill();
    ShowNumbers();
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

// Shows the runner's values for the current and the next level.
void RunnerUpgradeUI::ShowNumbers() {
    const RunnerOffer runner(_heroId);
    const HeroLevelData* now = DataManager::GetHeroLevelData(_heroId, runner.Level);
    const HeroLevelData* next =
        runner.IsMaxLevel ? now : DataManager::GetHeroLevelData(_heroId, runner.Level + 1);
    if (!runner.Hero || !now || !next) return;
    const auto hundredths = [](const HeroLevelData& level) {
        return double(int(level.SkillCost / level.SkillRecovery * 100));
    };
    _levelText.Set(Format(LocalizationManager::Get("runner_level"), runner.Level));
    _life.SetSetting("value", int(now->MaxHp));
    _life.SetSetting("next", int(next->MaxHp));
    _skillCooldown.SetSetting("value", hundredths(*now) / 100);
    _skillCooldown.SetSetting("next", hundredths(*next) / 100);

    _stats->ShowStatList(runner.Hero->SkillId, runner.Level, runner.IsMaxLevel ? 0 : runner.Level + 1);
    ShowLevels(runner.IsOwned ? runner.Level : 0);
    ShowUpgradeButton();
}

void RunnerUpgradeUI::ShowLevels(int level) const {
    _stars->ShowCurrentStars(level);
    std::vector<RunnerUpgradeDescriptionUI::Record> rows;
    size_t stars = 0;
    for (const auto& [number, row] : DataManager::HeroesLevelData[_heroId]) {
        rows.push_back({&row, level});
        stars += row.SkillUpgradeStar && number <= level;
    }
    for (size_t i = 0; i < _layerSkillUpgradeStars.size(); ++i)
        _layerSkillUpgradeStars[i].SetOpacity(i < stars ? 1 : 0.25f);
    _descriptionUIs->SetData(std::move(rows));
    _descriptionUIs->ScrollTo(size_t(std::max(level, 1) - 1));
}

void RunnerUpgradeUI::ShowUpgradeButton() const {
    const RunnerOffer runner(_heroId);
    const bool isUpgradable = runner.IsOwned && runner.Hero->Playable && !runner.IsMaxLevel;
    _btnUpgrade.SetInteractable(isUpgradable);
    _upgradeText.Set(!runner.IsOwned     ? LocalizationManager::Get("runner_not_owned")
                     : runner.IsMaxLevel ? LocalizationManager::Get(LocalizationKey::UI_PROGRESS_MAX)
                                         : LocalizationManager::Get(LocalizationKey::UI_UPGRADE_BUTTON));
    _cost.SetActive(isUpgradable);
    _costText.Set(runner.CostText());
    Self().SetSetting("affordable", runner.CanUpgrade());
}

void RunnerUpgradeUI::OnClickUpgrade() {
    const RunnerOffer runner(_heroId);
    if (runner.IsMaxLevel) return Screens->Announce(LocalizationManager::Get("runner_ui_upgrade_max_level"));
    if (!runner.CanUpgrade())
        return ShopUI::AskToVisit(LocalizationManager::Get("runner_ui_upgrade_not_enough"), [] {
            UIManager::Instance().CloseUI<RunnerUpgradeUI>();
            ShopUI::Open(ShopTabType::Currency);
        });
    Utils::PopupOnErrorAsync(SyncUpgrade(), LocalizationManager::Get("runner_upgrade_failed"));
}

// Upgrades the runner. The backend's response updates the account, and the displayed values then count up to
// the new ones.
Task<> RunnerUpgradeUI::SyncUpgrade() {
    const CommonLoadingUI::Shown waiting;
    Self().SetSetting("counts", 1);
    Frontend::UpgradeHeroRequest request;
    request.set_heroid(std::to_string(_heroId));
    const auto upgrade = FrontendServiceClient::Instance().Call(Calls::Hero::UpgradeHero, request);
    co_await upgrade;
    Sounds->Play(SoundName::Upgrade, SameClipPlayType::StopAndPlay);
    Self().Play("Upgraded");
    _stars->ShowRankUpStars(RunnerOffer(_heroId).Level);
    _stats->ShowRankUp();
    _model->Self().Play("Cheer");
    RunnerUIEvent::Trigger(RunnerUIEvent::E::UpgradeRunner, _heroId, 0);
}

void RunnerUpgradeUI::OnClose() {
    _model->Self().Stop("Perform");
    _model->ApplyModel("");
}

}  // namespace Orvanta
