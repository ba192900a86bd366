/*
 * Fills a popup from one mode's card and selects that mode when the player confirms. Set has to
 * run first: until then _id is NoCard, which SelectedMode::Select ignores.
 */
#include "lobby/modes/GameModeSelectionHelperUI.h"

#include "data/modes/GameModeSelectionData.h"
#include "lobby/modes/SelectedMode.h"
#include "presentation/AtlasManager.h"
#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(GameModeSelectionHelperUI)

void GameModeSelectionHelperUI::OnCreated() {
    _btnSelect.Clicked().Add(*this, &GameModeSelectionHelperUI::OnSelect);
    _btnClose.Clicked().Add(&GameModeSelectionHelperUI::OnExit);
}

void GameModeSelectionHelperUI::Set(int cardIndex) {
    _id = cardIndex;
    const GameModeSelectionData* card = SelectedMode::Card(cardIndex);
    // For an index without a card, the previous texts and clip stay, but _id has already changed,
    // so OnSelect then only closes the popup.
    if (!card) return;
    _imgIcon.Set(AtlasManager::GetSprite(card->icon_path));
    _txtTitle.Set(card->Title());
    _txtPlayerCount.Set(SelectedMode::PlayersText(*card));
    _txtDesc.Set(card->VideoDesc());
    _video.SetSetting("shows", card->video_path);
}

// Closes only this popup, so that the player sees the new selection among the cards below it.
void GameModeSelectionHelperUI::OnSelect() {
    SelectedMode::Select(_id);
    OnExit();
}

void GameModeSelectionHelperUI::OnExit() {
    UIManager::Instance().CloseUI<GameModeSelectionHelperUI>();
}

}  // namespace Orvanta
