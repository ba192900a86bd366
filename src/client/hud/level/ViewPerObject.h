#pragma once

#include <algorithm>
#include <map>

#include "screens/Screen.h"

namespace Orvanta {

// Keeps a view for each object of a changing list, such as a health bar for each runner. Update creates and
// destroys views as needed, and calls `show` for each view with its object.
template <std::derived_from<View> Look, class Thing>
class ViewPerObject {
public:
    template <class Show>
    void Update(const std::vector<Thing*>& things, const Widget& in, const Show& show) {
        std::erase_if(_looks, [&](const auto& each) {
            if (std::ranges::find(things, each.first) != things.end()) return false;
            if (each.second) each.second->Object().Destroy();
            return true;
        });
        for (Thing* thing : things) {
            Ref<Look>& look = _looks[thing];
            if (!look) look = &View::Create<Look>(&in.Object());
            show(*look, *thing);
        }
    }

private:
    std::map<const Thing*, Ref<Look>> _looks;
};

}  // namespace Orvanta
