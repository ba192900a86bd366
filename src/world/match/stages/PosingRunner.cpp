/*
 * Dresses a copy of a template in a player's skin for the start and result stages, which then pick
 * its animation through the returned animator.
 */
#include "match/stages/PosingRunner.h"

#include "animation/Animator.h"
#include "data/heroes/CharacterSkinData.h"
#include "match/players/InactivePlayer.h"
#include "objects/GameObject.h"
#include "objects/templates/Template.h"
#include "show/Visual.h"

namespace Orvanta {

Animator* CreatePosingRunner(const Template& runner, const InactivePlayer& player, GameObject& point) {
    const CharacterSkinData* skin = DataManager::GetSkin(player.SkinID, player.HeroID);
    // Checked before the copy is made, so an unknown skin leaves nothing behind at the point.
    if (!skin) return nullptr;
    // The copy must be a child of the point, because GameStartCameraController removes earlier
    // runners by destroying the point's children.
    const GameObject& copy = runner.Create(&point);
    copy.Get<Visual>()->SetAsset(skin->LobbyAssetPath);
    return copy.Get<Animator>();
}

}  // namespace Orvanta
