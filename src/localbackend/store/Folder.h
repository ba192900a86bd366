#pragma once

#include <string>

#include "core/Peer.h"

namespace Orvanta::Backend {

// Where this backend keeps everything.
inline const PerPeer<std::string> Folder;

}  // namespace Orvanta::Backend
