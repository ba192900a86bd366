#pragma once

#include <string>

#include "core/GameInstance.h"

namespace Orvanta::Backend {

// Where this backend keeps everything.
inline const PerGame<std::string> BackendFolder;

}  // namespace Orvanta::Backend
