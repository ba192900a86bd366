#pragma once

#include "level/format/InteractionSaves.h"
#include "level/objects/PlatformObject.h"
#include "level/objects/TriggerEvents.h"

namespace Orvanta {

// An area that notifies the tutorial when the player's runner enters it.
class TutorialTrigger final : public PlatformObject, public IFromInteractionSave<UserTutorialTriggerSave> {
public:
    static const TutorialTrigger& Get(int number);  // throws std::runtime_error if there is none

private:
    void SetUserData(const UserTutorialTriggerSave& save) override;
    void OnTriggerEnter(Collider& other) override;

    TutorialTriggerEvent _event;
};

}  // namespace Orvanta
