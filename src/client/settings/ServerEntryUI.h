#pragma once

#include "screens/Screen.h"

namespace Orvanta {

// An entry in a list of servers. No screen of the game has such a list yet; only the gallery shows an entry.
class ServerEntryUI final : public View {
public:
    std::string ServerId;
    Text Region, Title, Status;
    Orvanta::Button Button;

private:
    BIND(Region, Title, Status, Button)
};

}  // namespace Orvanta
