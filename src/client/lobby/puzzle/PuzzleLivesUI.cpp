/*
 * Writes the life count from the user data when the view is enabled and again on each
 * UserDataSyncEvent, until the view is disabled.
 */
#include "lobby/puzzle/PuzzleLivesUI.h"

#include "account/UserDataManager.h"
#include "core/Text.h"
#include "lobby/lives/LifePurchaseUI.h"

namespace Orvanta {

REGISTER_COMPONENT(PuzzleLivesUI)

void PuzzleLivesUI::OnCreated() {
    _btnPurchaseLife.Clicked().Add([] { LifePurchaseUI::OpenTab(LifePurchaseType::DailyPuzzleLife); });
}

void PuzzleLivesUI::OnEnabled() {
    StartListening();
    ShowInfo();
}

void PuzzleLivesUI::ShowInfo() const {
    _txtRemainPuzzleLives.Set(Format("{0}", UserDataManager::Instance().UserData.DailyPuzzleLifeCount));
}

}  // namespace Orvanta
