#include "match/players/Player.h"

#include <algorithm>
#include <set>

#include "data/heroes/CharacterSkinData.h"
#include "data/heroes/HeroData.h"
#include "data/heroes/HeroLevelData.h"
#include "data/items/ItemData.h"
#include "foundations/DebugPrint.h"
#include "network/NetworkRunner.h"
#include "ports/Account.h"
#include "scenes/GameSceneManager.h"
#include "simulation/deck/DeckManager.h"

namespace Orvanta {

REGISTER_COMPONENT(Player)

void Player::Spawned() {
    Participant::Spawned();
    if (!HasInputAuthority()) return;
    const AccountProfile profile = Account->Profile();
    RPC_UpdateProfile(profile.Uid, profile.Nickname, {profile.HeroId, profile.HeroLevel, profile.SkinId});
    std::vector<DeckItemNetworkStruct> deck;
    for (const AccountProfile::DeckItem& item : profile.Deck)
        deck.push_back({item.ItemId, true, 1, item.Level, 1});
    RPC_LobbyDeckUpdate(deck);
}

void Player::Tick() {
    if (HasStateAuthority()) Rtt = Runner().RoundTripSeconds(GetPlayerRef()) * 1000;
}

// ----------------------------------------------------------- what a player's game says of him, on the authority

void Player::UpdateProfile(const std::string& uid, const std::string& name, PlayerHero hero) {
    Uid = uid;
    LobbyHeroUpdate(hero.HeroID, hero.SelectedSkinID);
    const HeroLevelData* level = DataManager::GetHeroLevelData(HeroID, std::max(hero.HeroLevel, 1));
    HeroLevel = level ? level->Level : 1;
    PlayerName = name.empty() ? DataManager::GetHero(HeroID)->FullName() : name;
}

// Nobody changes in the middle of a race. Who names no hero gets the first one.
void Player::LobbyHeroUpdate(int heroId, int skinId) {
    if (HeroID != 0 && GameSceneManager::CurrentSceneType() == SceneType::IN_GAME) return;
    const HeroData* hero = DataManager::GetHero(heroId);
    if (!hero) hero = &*DataManager::AllHeroes().begin();
    const CharacterSkinData* skin = DataManager::GetSkin(skinId, hero->ID);
    HeroID = hero->ID;
    SkinID = skin ? skin->ID : hero->DefaultSkin;
}

void Player::LobbyDeckUpdate(const std::vector<DeckItemNetworkStruct>& deck) {
    std::set<int> known;
    for (const DeckItemNetworkStruct& item : deck)
        if (item.Level > 0 && DataManager::Items.Find(item.ItemId)) known.insert(item.ItemId);
    if (deck.size() > DeckSize || known.size() != deck.size())
        return DebugPrint::LogError(
            "RPC_LobbyDeckUpdate", "Failed to update deck... PlayerName : {0}", PlayerName.Get());
    DeckItems.SetFirst(deck);
    DeckManager::Instance().AddPlayerDeckItems(GetPlayerRef().Id(), deck);
}

}  // namespace Orvanta
