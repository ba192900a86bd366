#pragma once

#include <span>

#include "core/GameInstance.h"
#include "objects/GameObject.h"
#include "online/GroupSessionInfo.h"

namespace Orvanta {

// Shows the runners of the party's other members beside the player's own. Each child object is the place of
// one runner.
class SocialPlatformsHolder final : public Component {
public:
    static SocialPlatformsHolder* Instance() { return _instance->Get(); }

    void Show(std::span<const GroupParticipantInfo> others);
    Vector3 GetSocialPlatform(size_t order) const { return Object().Children()[order]->Position(); }
    size_t Count() const { return Object().Children().size(); }

private:
    void OnCreated() override { *_instance = this; }

    static inline const PerGame<Ref<SocialPlatformsHolder>> _instance;
};

}  // namespace Orvanta
