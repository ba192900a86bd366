/*
 * Sorts the puppets by distance in each update and writes them into slots, which are created as
 * needed.
 */
#include "views/Scoreboard.h"

#include "core/Text.h"

namespace Orvanta {

REGISTER_COMPONENT(ScoreSlot)
REGISTER_COMPONENT(Scoreboard)

void ScoreSlot::Set(int place, const Puppet& puppet) {
    _place.Set(Format("{0}", place));
    _name.Set(puppet.Object().Name());
    _distance.Set(Format("{0} m", int(puppet.Distance())));
    _dot.SetColor(puppet.Tint);
}

void Scoreboard::OnUpdate() {
    while (_shown.size() < _puppets.size()) _shown.push_back(&View::Create<ScoreSlot>(&_slots.Object()));
    // Compares whole metres, as displayed. Puppets at 12.3 and 12.9 are equal, and the stable sort
    // keeps their order.
    std::stable_sort(_puppets.begin(), _puppets.end(),
        [](const Puppet* a, const Puppet* b) { return int(a->Distance()) > int(b->Distance()); });
    for (size_t i = 0; i < _puppets.size(); ++i) _shown[i]->Set(int(i) + 1, *_puppets[i]);
}

}  // namespace Orvanta
