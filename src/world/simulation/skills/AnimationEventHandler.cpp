#include "simulation/skills/AnimationEventHandler.h"

#include <set>

#include "data/effects/EffectData.h"
#include "effects/OVNetworkEffect.h"
#include "match/players/PlayerManager.h"
#include "network/NetworkObject.h"
#include "network/NetworkRunner.h"
#include "simulation/actor/OVObject.h"

namespace Orvanta {

REGISTER_COMPONENT(AnimationEventHandler)

// The log has told of these effects, once.
static const PerPeer<std::set<std::string>> withoutTemplate;

void AnimationEventHandler::OnCreated() {
    _root = Object().GetInParents<OVObject>()->Model();
}

void AnimationEventHandler::OnEvent(const SkillData& skill, const EffectData& effect) {
    if (!HasStateAuthority()) return;
    const Participant* player = PlayerManager::Get(NetObject()->InputAuthority());
    _spawnQueue.push_back({"templates/" + effect.EffectPath, _root->Position(),
        effect.FollowRootRotation ? _root->Rotation() : Quaternion{}, effect.ID, &skill,
        player ? player->HeroLevel : 1});
}

void AnimationEventHandler::Tick() {
    for (const SpawnInfo& info : std::exchange(_spawnQueue, {})) {
        if (withoutTemplate->contains(info.Prefab)) continue;
        const NetworkObject* spawned = Runner().Spawn(info.Prefab, info.Position, info.Rotation,
            NetObject()->InputAuthority(), [&](NetworkObject& effect) { Init(effect, info); });
        if (!spawned) withoutTemplate->insert(info.Prefab);
    }
}

void AnimationEventHandler::Init(NetworkObject& object, const SpawnInfo& info) const {
    if (auto* effect = object.Object().Get<OVNetworkEffect>())
        effect->SetData(&NetObject()->Object(), info.EffectDataId, 0, info.SkillLevel, info.SkillData);
}

}  // namespace Orvanta
