/*
 * Tells from the local user data whether the player has a skin, and sends the player's choice of
 * runner and skin to the backend. Both kinds of choice use the same request and differ only in its
 * skin-only flag.
 */
#include "lobby/runners/RunnerChoice.h"

#include "account/FrontendServiceClient.h"
#include "account/UserDataManager.h"
#include "calls/Hero.h"
#include "data/heroes/HeroData.h"

namespace Orvanta {

bool RunnerChoice::HasSkin(const CharacterSkinData& skin) {
    const UserData& player = UserDataManager::Instance().UserData;
    // Ownership of the runner decides for the default skin, so it needs no entry among the
    // player's skins.
    const bool isDefaultSkin = skin.ID == DataManager::Heroes[skin.HeroId].DefaultSkin;
    return isDefaultSkin ? player.OwnsHero(skin.HeroId) : player.HasHeroSkin(skin.HeroId, skin.ID);
}

static Task<> SendSelection(int heroId, int skinId, bool skinOnly) {
    Frontend::SelectHeroRequest request;
    request.set_heroid(std::to_string(heroId));
    request.set_skinid(std::to_string(skinId));
    request.set_skinonly(skinOnly);
    const auto call = FrontendServiceClient::Instance().Call(Calls::Hero::SelectHero, request);
    co_await call;
}

Task<> RunnerChoice::SelectHero(int heroId, int skinId) {
    constexpr bool skinOnly = false;
    return SendSelection(heroId, skinId, skinOnly);
}

Task<> RunnerChoice::WearSkin(int heroId, int skinId) {
    constexpr bool skinOnly = true;
    return SendSelection(heroId, skinId, skinOnly);
}

}  // namespace Orvanta
