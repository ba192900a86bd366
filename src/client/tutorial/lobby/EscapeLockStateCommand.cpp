#include "presentation/UIManager.h"
#include "tutorial/TutorialCommand.h"

namespace Orvanta {

// Locks or unlocks the back key. A locked key is unlocked when the tutorial ends.
class EscapeLockStateCommand final : public TutorialAction {
    void Do() override {
        UIManager::Instance().IsEscapeLocked = _escapeLock;
        _hasLocked = _escapeLock;
    }
    void Init() override {
        if (_hasLocked && UIManager::Exists()) UIManager::Instance().IsEscapeLocked = false;
        _hasLocked = false;
        TutorialCommand::Init();
    }

    bool _hasLocked = false;
    bool _escapeLock = true;
    TEMPLATE_FIELDS(_escapeLock)
};
REGISTER_COMPONENT(EscapeLockStateCommand)

}  // namespace Orvanta
