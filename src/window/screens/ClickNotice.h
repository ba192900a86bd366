#pragma once

namespace Orvanta {

// The player has clicked something that answers clicks.
struct ClickNotice {};

}  // namespace Orvanta
