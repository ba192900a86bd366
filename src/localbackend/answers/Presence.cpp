#include "calls/Session.h"
#include "server/Alone.h"

namespace Orvanta::Backend {
namespace {

// Players tell every few seconds that they are there. There is nobody who would want to know it.
const StreamAnswer sessionStream(Calls::Session::SessionStream, NothingIsThere);

}  // namespace
}  // namespace Orvanta::Backend
