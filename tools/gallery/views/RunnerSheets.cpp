/*
 * Gives the shared player a few runners and skins and opens the screens that show, sell or upgrade
 * them. Most sheets derive from RunnersOfTheLobby, which sets the data in OnCreated and leaves
 * Open to them. RunnerStatsSheet needs no lobby and fills its two bound parts itself.
 */
#include "account/UserDataManager.h"
#include "lobby/lockerroom/LockerRoomDetailUI.h"
#include "lobby/lockerroom/LockerRoomUI.h"
#include "lobby/runners/RunnerUpgradeStatUI.h"
#include "lobby/runners/RunnerUpgradeUI.h"
#include "lobby/runners/RunnersUI.h"
#include "lobby/runners/SkinPreviewPopupUI.h"
#include "views/PopupOfTheLobby.h"

// The screens for runners, with the data of a player who has three of them, much gold and few gems.

namespace Orvanta {

namespace {

void OwnSomeRunners() {
    UserData& player = UserDataManager::Instance().UserData;
    player.Gold = 4200;
    player.Gem = 40;
    player.SuperCoin = 170;
    // Replaces the whole list. The ids used by the sheets below rely on it, for example 102 as an
    // owned skin that is not selected.
    player.Heroes = {
        {.HeroId = 1, .Level = 4, .OwnedSkinIds = {101, 102}, .SelectedSkinId = 101},
        {.HeroId = 3, .Level = 20, .OwnedSkinIds = {301}, .SelectedSkinId = 301},
        {.HeroId = 5, .OwnedSkinIds = {501}, .SelectedSkinId = 501, .CardCount = 14},
    };
    player.SelectedHeroId = 1;
    player.SelectedSkinId = 101;
}

class RunnersOfTheLobby : public PopupOfTheLobby {
protected:
    // The data is set here because OnStarted belongs to PopupOfTheLobby, and overriding that would
    // stop the lobby from being loaded.
    void OnCreated() override { OwnSomeRunners(); }
};

class SkinForSaleSheet final : public RunnersOfTheLobby {
    // The player has runner 3 but only its skin 301, so 302 is not owned.
    void Open() override { SkinPreviewPopupUI::Open(302); }
};
class RunnerForSaleSheet final : public RunnersOfTheLobby {
    void Open() override { SkinPreviewPopupUI::Open(201); }
};
// The list of runners, with the runner `_of` selected.
class RunnersSheet : public RunnersOfTheLobby {
protected:
    void Open() override {
        UIManager::Instance().OpenUI<RunnersUI>();
        // Sent after OpenUI, so that the list exists when it is asked to select a runner.
        RunnerUIEvent::Trigger(RunnerUIEvent::E::FocusRunner, _of, 0);
    }
    int _of = 1;
};
class LockedRunnersSheet final : public RunnersSheet {
    void OnCreated() override {
        // The base must still run, or the player would have no runners. `_of` is changed here
        // because Open reads it later.
        RunnersSheet::OnCreated();
        _of = 5;
    }
};
class RunnerUpgradeSheet final : public RunnersOfTheLobby {
    void Open() override { UIManager::Instance().OpenUI<RunnerUpgradeUI>()->RefreshUI(1); }
};
class LockerRoomSheet final : public RunnersOfTheLobby {
    void Open() override { UIManager::Instance().OpenUI<LockerRoomUI>(); }
};
class LockerRoomDetailSheet final : public RunnersOfTheLobby {
    void Open() override { LockerRoomDetailUI::Open(102); }
};
class RunnerStatsSheet final : public Screen {
    void OnStarted() override {
        OwnSomeRunners();
        // 4 is the level that OwnSomeRunners gives runner 1, whose stats are shown below.
        _stars->ShowCurrentStars(4);
        _stars->BlinkNextStar(4);
        _stats->RefreshUI(1, true);
    }
    Ref<RunnerStarsIndicatorUI> _stars;
    Ref<RunnerUpgradeStatUI> _stats;
    BIND(_stars, _stats)
};
REGISTER_COMPONENT(RunnerStatsSheet)
REGISTER_COMPONENT(LockerRoomSheet)
REGISTER_COMPONENT(LockerRoomDetailSheet)
REGISTER_COMPONENT(RunnersSheet)
REGISTER_COMPONENT(LockedRunnersSheet)
REGISTER_COMPONENT(RunnerUpgradeSheet)
REGISTER_COMPONENT(SkinForSaleSheet)
REGISTER_COMPONENT(RunnerForSaleSheet)

}  // namespace

}  // namespace Orvanta
