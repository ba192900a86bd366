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

void GameModeSelectionSlotUI::Set(int cardIndex) {
    _id = cardIndex;
    const GameModeSelectionData* card = SelectedMode::Card(cardIndex);
    Object().SetActive(card);
    if (!card) return;
    _imgBg.Set(AtlasManager::GetSprite(card->bg_path));
    _txtTitle.Set(card->Title());
    _txtRules.Set(card->VideoDesc());  // the text of the mode's clip explains the rules
    _txtPlayerCount.Set(SelectedMode::PlayersText(*card));
    MarkIfSelected();
}

// Marks the card if it is selected. In a party, it isn't selected until the backend has confirmed the choice.
void GameModeSelectionSlotUI::MarkIfSelected() const {
    _selectedRoot.SetActive(_id == SelectedMode::Index());
}

void GameModeSelectionSlotUI::OnSlot() {
    // The screen closes first, because the lobby below it must be enabled to receive the event that Select
    // posts.
    UIManager::Instance().CloseUI<GameModeSelectionUI>();
    SelectedMode::Select(_id);
}

void GameModeSelectionSlotUI::OnHelp() {
    if (auto* help = UIManager::Instance().OpenUI<GameModeSelectionHelperUI>()) help->Set(_id);
}

}  // namespace Orvanta
