#include "lobby/lives/LifePurchaseUI.h"

#include "account/FrontendServiceClient.h"
#include "account/UserDataManager.h"
#include "lobby/rewards/LootBoxClaimableChecker.h"
#include "lobby/tasks/ClaimTasks.h"
#include "presentation/UIManager.h"
#include "presentation/popups/CommonLoadingUI.h"

namespace Orvanta {

REGISTER_COMPONENT(LifePurchaseUI)

void LifePurchaseUI::OnCreated() {
    _closeButton.Clicked().Add([] {
        UIManager& screens = UIManager::Instance();
        // While an advertisement is shown, the back key is locked, and this button doesn't close the popup
        // either.
        if (!screens.IsEscapeLocked) screens.CloseUI<LifePurchaseUI>();
    });
}

static Task<> UpdateLives() {
    const CommonLoadingUI::Shown waiting;
    const Task<> update = FrontendServiceClient::Instance().TrySync();
    co_await update;
}

Task<> LifePurchaseUI::OpenTab(LifePurchaseType tab) {
    const Task<> update = UpdateLives();
    co_await update;
    Show(tab);
}

Task<bool> LifePurchaseUI::CheckLifeOrOfferPurchase(MatchType match) {
    const UserData& player = UserDataManager::Instance().UserData;
    if (player.Lives(match) > 0) co_return true;
    const Task<> update = UpdateLives();
    co_await update;
    if (player.Lives(match) > 0) co_return true;
    Show(LifePurchaseTypeOf(match));
    co_return false;
}

// Claims the reward for the daily puzzle if the player has solved the puzzle. Currencies fly from `widget` to
// their counters.
static void ClaimPuzzleReward(Widget widget) {
    const std::vector<ClaimRewardContainer> puzzleReward = LootBoxClaimableChecker::FindClaimablePuzzle();
    if (!puzzleReward.empty()) ClaimTasks(puzzleReward, widget);
}

void LifePurchaseUI::Show(LifePurchaseType tab) {
    LifePurchaseUI* popup = UIManager::Instance().OpenUI<LifePurchaseUI>();
    if (!popup) return;
    popup->_purchaseSlot->Refresh(tab);
    popup->_adSlot->Refresh(tab);
    popup->_nextLife->Show(tab);
    // The player can pay for lives with this reward, so it is claimed now instead of later in the lobby.
    ClaimPuzzleReward(popup->_purchaseSlot->Self());
}

}  // namespace Orvanta
