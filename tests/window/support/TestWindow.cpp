#include "support/TestWindow.h"

#include <cstdlib>

#include "app/QmlFiles.h"
#include "core/Files.h"

// Ignores memory that fontconfig never frees.
extern "C" const char* __lsan_default_suppressions() {
    return "leak:libfontconfig";
}
// Keeps the sanitizer from guessing where libraries have their thread-local variables. After a wrong guess,
// its search for leaks crashes.
extern "C" const char* __asan_default_options() {
    return "intercept_tls_get_addr=0";
}

namespace Orvanta {

namespace {

// Sets Qt's platform before the first window is created.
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
