#pragma once

#include <string_view>

#include "screens/Screen.h"

namespace Orvanta {

// Shown instead of the game if the game's files can't be read. Without this screen, players who haven't
// started the game in a terminal would see nothing.
class DamagedGameUI final : public Screen {
public:
    static void Show(std::string_view problem);  // returns when the player has closed the message

private:
    void OnCreated() override;

    Text _problem;
    Button _btnClose;
    BIND(_problem, _btnClose)
};

}  // namespace Orvanta
