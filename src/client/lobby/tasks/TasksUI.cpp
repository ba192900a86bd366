#include "lobby/tasks/TasksUI.h"

#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(TasksUI)

void TasksUI::OnCreated() {
    _btnClose.Clicked().Add([] { UIManager::Instance().CloseUI<TasksUI>(); });
}

}  // namespace Orvanta
