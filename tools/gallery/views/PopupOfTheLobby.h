#pragma once

#include "presentation/UIManager.h"
#include "tasks/Routine.h"
#include "tasks/Waits.h"

namespace Orvanta {

// The base of sheets that show a popup of the lobby, which needs the lobby's other screens.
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
