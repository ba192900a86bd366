#pragma once

#include <string>
#include <vector>

#include "core/Quaternion.h"
#include "network/NetworkBehaviour.h"

namespace Orvanta {

class OVObject;
struct EffectData;
struct SkillData;

// Puts the effects of a skill into the race. Each appears where its runner was when it was due, and is spawned by the
// authority in the next tick.
class AnimationEventHandler final : public NetworkBehaviour {
public:
    void OnEvent(const SkillData& skill, const EffectData& effect);
    void SetRoot(GameObject* root) { _root = root; }  // where they start, instead of at the model

private:
    struct SpawnInfo {
        std::string Prefab;
        Vector3 Position;
        Quaternion Rotation;
        int EffectDataId;
        const Orvanta::SkillData* SkillData;
        int SkillLevel;
    };
    void OnCreated() override;
    void Tick() override;
    void Despawned() override { _spawnQueue.clear(); }
    void Init(NetworkObject& effect, const SpawnInfo& info) const;

    Ref<GameObject> _root;
    std::vector<SpawnInfo> _spawnQueue;
};

}  // namespace Orvanta
