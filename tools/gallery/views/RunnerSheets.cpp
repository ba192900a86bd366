#include "account/UserDataManager.h"
#include "lobby/lockerroom/LockerRoomDetailUI.h"
#include "lobby/lockerroom/LockerRoomUI.h"
#include "lobby/runners/RunnerUpgradeUI.h"
#include "lobby/runners/RunnersUI.h"
#include "lobby/runners/SkinPreviewPopupUI.h"
#include "presentation/UIManager.h"
#include "tasks/Routine.h"
#include "tasks/Waits.h"

// The screens of the runners, for somebody who has two of them, much gold and few gems.

namespace Orvanta {

namespace {

void OwnSomeRunners() {
    UserData& player = UserDataManager::Instance().UserData;
    player.Gold = 4200;
    player.Gem = 40;
    player.SuperCoin = 170;
    player.Heroes = {
        {.HeroId = 1, .Level = 4, .OwnedSkinIds = {101, 102}, .SelectedSkinId = 101},
        {.HeroId = 3, .Level = 20, .OwnedSkinIds = {301}, .SelectedSkinId = 301},
        {.HeroId = 5, .OwnedSkinIds = {501}, .SelectedSkinId = 501, .CardCount = 14},
    };
    player.SelectedHeroId = 1;
    player.SelectedSkinId = 101;
}

class RunnersOfTheLobby : public Screen {
protected:
    virtual void Open() = 0;

private:
    void OnStarted() override { Show(); }
    Routine Show() {
        OwnSomeRunners();
        Screens->Load("Lobby");
        co_await NextFrame();
        co_await NextFrame();
        Open();
    }
};

class SkinForSaleSheet final : public RunnersOfTheLobby {
    void Open() override { SkinPreviewPopupUI::Open(302); }
};
class RunnerForSaleSheet final : public RunnersOfTheLobby {
    void Open() override { SkinPreviewPopupUI::Open(201); }
};
// Somebody looks at the runner `of`.
class RunnersSheet : public RunnersOfTheLobby {
protected:
    void Open() override {
        UIManager::Instance().OpenUI<RunnersUI>();
        RunnerUIEvent::Trigger(RunnerUIEvent::E::FocusRunner, _of, 0);
    }
    int _of = 1;
};
class LockedRunnersSheet final : public RunnersSheet {
    void OnCreated() override { _of = 5; }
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
REGISTER_COMPONENT(LockerRoomSheet)
REGISTER_COMPONENT(LockerRoomDetailSheet)
REGISTER_COMPONENT(RunnersSheet)
REGISTER_COMPONENT(LockedRunnersSheet)
REGISTER_COMPONENT(RunnerUpgradeSheet)
REGISTER_COMPONENT(SkinForSaleSheet)
REGISTER_COMPONENT(RunnerForSaleSheet)

}  // namespace

}  // namespace Orvanta
