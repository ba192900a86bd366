#pragma once

#include "level/format/InteractionSaves.h"
#include "level/objects/PlatformObject.h"
#include "level/objects/TriggerEvents.h"

namespace Orvanta {

// Tells the tutorial how far its player has come.
class TutorialTrigger final : public PlatformObject, public IFromInteractionSave<UserTutorialTriggerSave> {
public:
    static const TutorialTrigger& Get(int number);  // of the level; an error if there is none

private:
    void SetUserData(const UserTutorialTriggerSave& save) override;
    void OnTriggerEnter(Collider& other) override;

    TutorialTriggerEvent _event;
};

}  // namespace Orvanta
