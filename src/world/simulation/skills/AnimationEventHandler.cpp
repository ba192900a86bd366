#include "simulation/skills/AnimationEventHandler.h"

#include "core/Log.h"
#include "core/Text.h"
#include "data/effects/EffectData.h"
#include "effects/OVNetworkEffect.h"
#include "match/players/PlayerManager.h"
#include "network/NetworkObject.h"
#include "network/NetworkRunner.h"
#include "simulation/actor/OVObject.h"

namespace Orvanta {

REGISTER_COMPONENT(AnimationEventHandler)

void AnimationEventHandler::OnCreated() {
    _root = Object().GetInParents<OVObject>()->Model();
}

void AnimationEventHandler::OnEvent(const SkillData& skill, const EffectData& effect) {
    if (!HasStateAuthority()) return;
    const IPlayer* player = PlayerManager::Get(NetObject()->InputAuthority());
    _spawnQueue.push_back({"templates/" + effect.EffectPath, _root->Position(),
        effect.FollowRootRotation ? _root->Rotation() : Quaternion{}, effect.ID, &skill,
        player ? player->GetHeroLevel() : 1});
}

void AnimationEventHandler::Tick() {
    for (const SpawnInfo& info : std::exchange(_spawnQueue, {})) {
        const NetworkObject* effect = Runner().Spawn(info.Prefab, info.Position, info.Rotation,
            NetObject()->InputAuthority(), [&](NetworkObject& spawned) { Init(spawned, info); });
        if (!effect)
            ConsoleLog(LogLevel::Warning, Format("Effect {0} of a skill is left out", info.EffectDataId));
    }
}

void AnimationEventHandler::Init(NetworkObject& object, const SpawnInfo& info) const {
    if (auto* effect = object.Object().Get<OVNetworkEffect>())
        effect->SetData(&NetObject()->Object(), info.EffectDataId, 0, info.SkillLevel, info.SkillData);
}

}  // namespace Orvanta
