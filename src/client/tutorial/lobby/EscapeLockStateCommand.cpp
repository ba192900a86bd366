#include "presentation/UIManager.h"
#include "tutorial/TutorialCommand.h"

namespace Orvanta {

// Locks the back key, or unlocks it. It never stays locked when the tutorial is over.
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
