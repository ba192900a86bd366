#pragma once

#include <string>
#include <vector>

#include "core/Log.h"
#include "core/Peer.h"
#include "foundations/DebugPrint.h"

namespace Orvanta {

// A whole game in one process: its peer, and a word on why it can't go on.
inline int RunProgram(int count, char** arguments, void (*play)(std::vector<std::string> arguments)) {
    Peer peer;
    const Peer::Scope scope(peer);
    try {
        DebugPrint::Instance().Init(false);
        play({arguments + 1, arguments + count});
    } catch (...) {
        LogCurrentException("The game can't go on");
        return 1;
    }
    return 0;
}

}  // namespace Orvanta
