#include "presentation/UIManager.h"
#include "tutorial/TutorialCommand.h"

namespace Orvanta {

class OpenUICommand final : public TutorialCommand {
    void Execute() override {
        TutorialCommand::Execute();
        UIManager::Instance().OpenUI(_targetUIClass);
        SetIsCompleted(true);
    }

    std::string _targetUIClass;
    TEMPLATE_FIELDS(_targetUIClass)
};
REGISTER_COMPONENT(OpenUICommand)

}  // namespace Orvanta
