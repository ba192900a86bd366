#pragma once

#include <span>

#include "core/GameInstance.h"
#include "objects/GameObject.h"
#include "online/GroupSessionInfo.h"

namespace Orvanta {

// Shows the runners of the party's other members beside the player's own. Each child object is the platform
// on which one runner stands.
class SocialPlatformsHolder final : public Component {
public:
    static SocialPlatformsHolder* Instance() { return _instance->Get(); }

    void Show(std::span<const GroupParticipantInfo> otherMembers);
    // Returns the position of a platform.
    Vector3 GetSocialPlatform(size_t index) const { return Object().Children()[index]->Position(); }
    size_t Count() const { return Object().Children().size(); }  // the number of platforms

private:
    void OnCreated() override { *_instance = this; }

    static inline PerGameInstance<Ref<SocialPlatformsHolder>> _instance;
};

}  // namespace Orvanta
