#include "calls/Matchmake.h"
#include "server/Alone.h"

namespace Orvanta::Backend {
namespace {

const StreamAnswer matchmake(Calls::Matchmake::Matchmake, NobodyIsThere);
const StreamAnswer timeAttack(Calls::Matchmake::TimeAttack, NobodyIsThere);

}  // namespace
}  // namespace Orvanta::Backend
