#include "support/TestWindow.h"

#include <cstdlib>

#include "app/QmlFiles.h"
#include "core/Files.h"

// What the system's libraries never free is no fault of the game.
extern "C" const char* __lsan_default_suppressions() {
    return "leak:libfontconfig";
}

namespace Orvanta {

namespace {

// Before the first window is made.
[[maybe_unused]] const bool prepared = [] {
    setenv("QT_QPA_PLATFORM", "offscreen", 0);
    setenv("QT_QUICK_BACKEND", "software", 0);
    return true;
}();

}  // namespace

TestWindow::TestWindow() {
    Time().Drive({});
    AddQmlFolder(FolderNearProgram("tests/window"));
}

}  // namespace Orvanta
