#include "lobby/modes/GameModeSelectionSlotUI.h"

#include "data/modes/GameModeSelectionData.h"
#include "lobby/modes/GameModeSelectionHelperUI.h"
#include "lobby/modes/GameModeSelectionUI.h"
#include "presentation/AtlasManager.h"
#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(GameModeSelectionSlotUI)

void GameModeSelectionSlotUI::OnCreated() {
    _btnSlot.Clicked().Add(*this, &GameModeSelectionSlotUI::OnSlot);
    _btnHelp.Clicked().Add(*this, &GameModeSelectionSlotUI::OnHelp);
}

void GameModeSelectionSlotUI::Set(int index) {
    _id = index;
    const GameModeSelectionData* card = SelectedMode::Card(index);
    Object().SetActive(card);
    if (!card) return;
    _imgBg.Set(AtlasManager::GetSprite(card->bg_path));
    _txtTitle.Set(card->Title());
    _txtRules.Set(card->VideoDesc());
    _txtPlayerCount.Set(SelectedMode::PlayerCountText(*card));
    ShowChoice();
}

// In a party, the selection only changes when the backend has confirmed it.
void GameModeSelectionSlotUI::ShowChoice() const {
    _selectedRoot.SetActive(_id == SelectedMode::Index());
}

void GameModeSelectionSlotUI::OnSlot() {
    UIManager::Instance().CloseUI<GameModeSelectionUI>();
    SelectedMode::Select(_id);  // after closing, so that the lobby is enabled again and receives the event
}

void GameModeSelectionSlotUI::OnHelp() {
    if (auto* help = UIManager::Instance().OpenUI<GameModeSelectionHelperUI>()) help->Set(_id);
}

}  // namespace Orvanta
