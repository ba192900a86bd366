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

static void ShowRunner(GameObject& place, const CharacterSkinData& skin) {
    if (place.Children().empty()) Assets().Load<Template>("templates/posing_runner")->Create(&place);
    GameObject& runner = *place.Children().front();
    Visual& body = *runner.Get<Visual>();
    if (place.ActiveSelf() && body.Asset() == skin.LobbyAssetPath) return;
    place.SetActive(true);
    body.SetAsset(skin.LobbyAssetPath);
    runner.Get<Animator>()->Restart(DataManager::GameConfig->RunnerToggleAnimKey);  // a greeting
}

void SocialPlatformsHolder::Show(std::span<const GroupParticipantInfo> others) {
    for (size_t i = 0; i < Count(); ++i) {
        const CharacterSkinData* skin =
            i < others.size() ? DataManager::GetSkin(others[i].SkinId, others[i].HeroId) : nullptr;
        if (skin)
            ShowRunner(*Object().Children()[i], *skin);
        else
            Object().Children()[i]->SetActive(false);
    }
}

}  // namespace Orvanta
