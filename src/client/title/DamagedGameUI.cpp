/*
 * Creates the window before the view, then runs it until the close button requests a quit, which
 * lets Show return.
 */
#include "title/DamagedGameUI.h"

#include "app/GameWindow.h"
#include "loop/MainLoop.h"

namespace Orvanta {

REGISTER_COMPONENT(DamagedGameUI)

void DamagedGameUI::Show(std::string_view problem) {
    GameWindow window;
    View::Create<DamagedGameUI>()._problem.Set(problem);
    window.Run();
}

void DamagedGameUI::OnCreated() {
    _btnClose.Clicked().Add([] { RequestQuit(); });
}

}  // namespace Orvanta
