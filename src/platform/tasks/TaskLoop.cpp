#include "tasks/TaskLoop.h"

#include "core/Peer.h"

namespace Orvanta {

namespace {
const PerPeer<TaskLoop> loop;
}

TaskLoop& Tasks() { return *loop; }

}  // namespace Orvanta
