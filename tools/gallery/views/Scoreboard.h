#pragma once

#include "Puppet.h"
#include "core/Color.h"
#include "screens/Screen.h"

namespace Orvanta {

class ScoreSlot final : public View {
public:
    void Set(int place, const Puppet& puppet);

private:
    Text _place, _name, _distance;
    Widget _dot;
    BIND(_place, _name, _distance, _dot)
};

// Shows how far each puppet has run, with the first one on the left.
class Scoreboard final : public Screen {
public:
    void Show(std::vector<const Puppet*> puppets) { _puppets = std::move(puppets); }

private:
    void OnUpdate() override;

    Widget _slots;
    BIND(_slots)
    std::vector<const Puppet*> _puppets;
    std::vector<ScoreSlot*> _shown;
};

}  // namespace Orvanta
