/*
 * Maps the list of other members onto the fixed platforms by index, and creates or updates a
 * runner on each occupied one. Platforms keep their runner while hidden, so later calls reuse it.
 */
#include "lobby/party/SocialPlatformsHolder.h"

#include "animation/Animator.h"
#include "assets/Assets.h"
#include "data/constants/GameConfigData.h"
#include "data/heroes/CharacterSkinData.h"
#include "objects/templates/ComponentType.h"
#include "objects/templates/Template.h"
#include "show/Visual.h"

namespace Orvanta {

REGISTER_COMPONENT(SocialPlatformsHolder)

// Puts a party member's runner, with this skin, on the platform. Runners greet the player when they appear or
// change skins.
static void ShowRunner(GameObject& platform, const CharacterSkinData& skin) {
    if (platform.Children().empty()) Assets().Load<Template>("templates/posing_runner")->Create(&platform);
    GameObject& runner = *platform.Children().front();
    Visual& body = *runner.Get<Visual>();
    // Keeps the greeting from restarting when Show runs again for an unchanged member. The asset
    // alone isn't enough: a hidden platform still has its old one, and must be activated again.
    const bool isAlreadyShown = platform.ActiveSelf() && body.Asset() == skin.LobbyAssetPath;
    if (isAlreadyShown) return;
    platform.SetActive(true);
    body.SetAsset(skin.LobbyAssetPath);
    const std::string& greeting = DataManager::GameConfig->RunnerToggleAnimKey;
    runner.Get<Animator>()->Restart(greeting);
}

void SocialPlatformsHolder::Show(std::span<const GroupParticipantInfo> otherMembers) {
    // Runs over platforms, not members, so that free platforms are hidden. Members beyond Count()
    // get no runner.
    for (size_t i = 0; i < Count(); ++i) {
        GameObject& platform = *Object().Children()[i];
        const bool isOccupied = i < otherMembers.size();
        const CharacterSkinData* skin =
            isOccupied ? DataManager::GetSkin(otherMembers[i].SkinId, otherMembers[i].HeroId) : nullptr;
        // Null for a free platform or an unknown skin.
        if (skin)
            ShowRunner(platform, *skin);
        else
            platform.SetActive(false);
    }
}

}  // namespace Orvanta
