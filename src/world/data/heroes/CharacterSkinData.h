#pragma once

#include "data/RarityType.h"
#include "data/tables/Table.h"

namespace Orvanta {

// A skin of a hero.
struct CharacterSkinData {
    int HeroId = Column("hero_id").In("Heroes");
    int ID = Column("id");
    std::string ProductID = Column("product_id").In("Products");
    // The key of the message that is shown if the skin can't be bought. If it's empty, the key is
    // SKIN_PREVIEW_COMING_SOON.
    std::string PurchaseFailKey = Column("product_purchase_fail_key").In(Texts);
    Orvanta::RarityType RarityType = Column("rarity_type");
    std::string NameKey = Column("name_key").In(Texts);
    std::string PortraitPath = Column("portrait_path");
    std::string AssetPath = Column("asset_path");             // the template of the runner in a race
    std::string LobbyAssetPath = Column("lobby_asset_path");  // the model in the lobby and for the winner
    std::string RoomAssetPath = Column("room_asset_path");    // the model in the player's room
    std::string RunnerBgPath = Column("runner_bg_path");
    // The template of the camera that shows the runner after a victory. If empty, the default camera is used.
    std::string WinningTimeline = Column("winning_timeline");
    bool BotAvailable = Column("bot_available").Default(true);

    std::string SkinTierName() const;
};

namespace DataManager {

inline const Table<CharacterSkinData, &CharacterSkinData::HeroId, &CharacterSkinData::ID> CharacterSkinData{
    "CharacterSkinData"};
inline const Table<Orvanta::CharacterSkinData, &Orvanta::CharacterSkinData::ID> SkinData{
    "SkinData", "CharacterSkinData"};

// Returns the hero's skin with this id. If `heroId` is 0 or unknown, searches the skins of all heroes. Null
// if there is no such skin.
const Orvanta::CharacterSkinData* GetSkin(int skinId, int heroId = 0);

}  // namespace DataManager
}  // namespace Orvanta
