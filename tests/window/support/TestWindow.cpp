#include "support/TestWindow.h"

#include <cstdlib>

#include "app/QmlFiles.h"
#include "core/Files.h"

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
