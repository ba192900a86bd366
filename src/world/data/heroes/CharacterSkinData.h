#pragma once

#include "data/RarityType.h"
#include "data/tables/Table.h"

namespace Orvanta {

// A look of a runner.
struct CharacterSkinData {
    int HeroId = Column("hero_id").In("Heroes");
    int ID = Column("id");
    std::string ProductID = Column("product_id").In("Products");
    // Said when it can't be bought; empty: SKIN_PREVIEW_COMING_SOON
    std::string PurchaseFailKey = Column("product_purchase_fail_key").In(Texts);
    Orvanta::RarityType RarityType = Column("rarity_type");
    std::string NameKey = Column("name_key").In(Texts);
    std::string PortraitPath = Column("portrait_path");
    std::string AssetPath = Column("asset_path");  // the template of the runner in the race,
    std::string LobbyAssetPath =
        Column("lobby_asset_path");  // the model in the lobby and on the winner's stand,
    std::string RoomAssetPath = Column("room_asset_path");  // and in the room
    std::string RunnerBgPath = Column("runner_bg_path");
    std::string WinningTimeline =
        Column("winning_timeline");  // the template of a camera that shows him as the winner
    bool BotAvailable = Column("bot_available").Default(true);

    std::string SkinTierName() const;
};

namespace DataManager {

inline const Table<CharacterSkinData, &CharacterSkinData::HeroId, &CharacterSkinData::ID> CharacterSkinData{
    "CharacterSkinData"};
inline const Table<Orvanta::CharacterSkinData, &Orvanta::CharacterSkinData::ID> SkinData{
    "SkinData", "CharacterSkinData"};

// Among the skins of that hero. If there is no such hero, as for 0, among all.
const Orvanta::CharacterSkinData* GetSkin(int skinId, int heroId = 0);

}  // namespace DataManager
}  // namespace Orvanta
