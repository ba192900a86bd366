#pragma once

#include <string_view>

#include "screens/Screen.h"

namespace Orvanta {

// Instead of the game, if it can't be read. Whoever didn't start it from a terminal would see nothing at all.
class DamagedGameUI final : public Screen {
public:
    static void Show(std::string_view problem);  // until the player closes it

private:
    void OnCreated() override;

    Text _problem;
    Button _btnClose;
    BIND(_problem, _btnClose)
};

}  // namespace Orvanta
