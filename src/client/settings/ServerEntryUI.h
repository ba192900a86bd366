#pragma once

#include "screens/Screen.h"

namespace Orvanta {

// One of several servers to choose from. No screen has such a list yet; the gallery shows how an entry looks.
class ServerEntryUI final : public View {
public:
    std::string ServerId;
    Text Region, Title, Status;
    Orvanta::Button Button;

private:
    BIND(Region, Title, Status, Button)
};

}  // namespace Orvanta
