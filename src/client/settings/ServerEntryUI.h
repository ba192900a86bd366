#pragma once

#include "screens/Screen.h"

namespace Orvanta {

// An entry in a list of servers. The game has no such list yet. Only `tools/gallery` shows this entry.
class ServerEntryUI final : public View {
public:
    std::string ServerId;
    Text Region, Title, Status;
    Orvanta::Button Button;

private:
    BIND(Region, Title, Status, Button)
};

}  // namespace Orvanta
