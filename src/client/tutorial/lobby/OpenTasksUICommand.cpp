#include "lobby/tasks/TasksUI.h"
#include "tutorial/TutorialCommand.h"

namespace Orvanta {

class OpenTasksUICommand final : public TutorialCommand {
    void Execute() override {
        TutorialCommand::Execute();
        TasksUI::Open(_targetPage);
        SetIsCompleted(true);
    }

    TaskPageType _targetPage{};
    TEMPLATE_FIELDS(_targetPage)
};
REGISTER_COMPONENT(OpenTasksUICommand)

}  // namespace Orvanta
