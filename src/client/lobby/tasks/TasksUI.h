#pragma once

#include "lobby/tasks/WelcomeAttendanceUI.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// What there is to do each day.
class TasksUI final : public IBaseUI {
    void OnCreated() override;

    Button _btnClose;
    Ref<WelcomeAttendanceUI> _attendance;
    BIND(_btnClose, _attendance)
};

}  // namespace Orvanta
