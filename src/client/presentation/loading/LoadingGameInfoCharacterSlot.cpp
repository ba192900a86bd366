/*
 * Copies a participant's current values into a card. Set fills in the name, levels and rank, then
 * hands each deck item to a LoadingPowerUpSlotUI, which hides itself if the item table doesn't
 * know the id. Nothing here watches for later changes, so LoadingGameInfoUI calls Set again when a
 * hero or name changes.
 */
#include "presentation/loading/LoadingGameInfoCharacterSlot.h"

#include "account/UserData.h"
#include "core/Text.h"
#include "data/heroes/CharacterSkinData.h"
#include "data/items/ItemData.h"
#include "data/progression/MmrTierData.h"
#include "match/players/PlayerManager.h"
#include "presentation/AtlasManager.h"
#include "presentation/RunnerPicture.h"

namespace Orvanta {

REGISTER_COMPONENT(LoadingPowerUpSlotUI)
REGISTER_COMPONENT(LoadingGameInfoCharacterSlot)

void LoadingPowerUpSlotUI::ShowPowerUp(const DeckItemNetworkStruct& deckItem) {
    Object().SetActive(DataManager::Items.Find(deckItem.ItemId));
    _slotUI->ShowPowerUp(deckItem.ItemId);
    _txtPowerUpLevel.Set(Format("{0}", deckItem.Level));
}

void LoadingGameInfoCharacterSlot::Set(const Participant& player) {
    // Compares addresses, not ids, so a copy of the local participant wouldn't get the frame.
    const bool isLocalPlayer = &player == PlayerManager::Local();
    _localPlayerFrame.SetActive(isLocalPlayer);
    const CharacterSkinData* skin = DataManager::GetSkin(player.SkinID, player.HeroID);
    _imageCharacter.Set(RunnerPicturePath(skin));
    _textPlayerName.SetPlainText(player.PlayerName.Get());
    _textHeroLevel.Set(Format("{0}", player.HeroLevel.Get()));
    constexpr const char* levelWithStar = "\u2605{0}";
    _textMasteryLevel.Set(Format(levelWithStar, player.MasteryLevel.Get()));
    if (player.Ranked) {
        _textMMR.Set(Format("{0}", UserData::MmrToTrophies(player.Mmr)));
        _mmrTierIcon.Set(AtlasManager::GetSprite(MmrTierData::GetTierData(player.Mmr).IconPath));
    } else {
        // The same card can show another participant later, so a ranked player's trophies and icon
        // must be cleared here.
        _textMMR.Set("");
        _mmrTierIcon.Set("");
    }
    for (size_t i = 0; i < _deckSlotUIs.size(); ++i) _deckSlotUIs[i]->ShowPowerUp(player.DeckItems[i]);
}

}  // namespace Orvanta
