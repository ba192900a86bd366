#pragma once

#include "presentation/UIManager.h"
#include "tasks/Routine.h"
#include "tasks/Waits.h"

namespace Orvanta {

// Something that opens above the lobby, and needs its other screens.
class PopupOfTheLobby : public Screen {
protected:
    virtual void Open() = 0;

private:
    void OnStarted() override { Show(); }
    Routine Show() {
        Screens->Load("Lobby");
        co_await NextFrame();
        co_await NextFrame();
        Open();
    }
};

}  // namespace Orvanta
