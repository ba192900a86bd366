#include "presentation/UIManager.h"
#include "tutorial/TutorialCommand.h"

namespace Orvanta {

// Locks or unlocks the back key. A locked key is unlocked when the tutorial ends.
class EscapeLockStateCommand final : public TutorialAction {
    void Do() override { UIManager::Instance().IsEscapeLocked = _hasLocked = _escapeLock; }
    void Init() override {
        if (std::exchange(_hasLocked, false) && UIManager::IsThere())
            UIManager::Instance().IsEscapeLocked = false;
        TutorialCommand::Init();
    }

    bool _hasLocked = false;
    bool _escapeLock = true;
    TEMPLATE_FIELDS(_escapeLock)
};
REGISTER_COMPONENT(EscapeLockStateCommand)

}  // namespace Orvanta
