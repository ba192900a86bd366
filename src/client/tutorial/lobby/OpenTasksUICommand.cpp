/*
 * Opens the tasks screen at the page configured in `_targetPage`, as one step of a tutorial.
 */
#include "lobby/tasks/TasksUI.h"
#include "tutorial/TutorialCommand.h"

namespace Orvanta {

class OpenTasksUICommand final : public TutorialAction {
    void Do() override { TasksUI::Open(_targetPage); }

    TaskPageType _targetPage{};
    TEMPLATE_FIELDS(_targetPage)
};
REGISTER_COMPONENT(OpenTasksUICommand)

}  // namespace Orvanta
