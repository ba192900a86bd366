#pragma once

namespace Orvanta {

// Creates the process's Qt application and registers the game's QML files. Does nothing if there is one
// already. The application is never destroyed, since objects that outlive all windows may still use Qt.
void StartQt();

}  // namespace Orvanta
