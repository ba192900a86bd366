#pragma once

#include <algorithm>
#include <map>

#include "screens/Screen.h"

namespace Orvanta {

// A view for each of some things that come and go: bars over heads, arrows to those who are out of sight.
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
