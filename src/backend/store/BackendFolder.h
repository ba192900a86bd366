#pragma once

#include <string>

#include "core/GameInstance.h"

namespace Orvanta::Backend {

// The folder with all of this backend's data.
inline PerGameInstance<std::string> BackendFolder;

}  // namespace Orvanta::Backend
