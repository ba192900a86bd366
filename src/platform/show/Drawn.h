#pragma once

#include <vector>

#include "core/GameInstance.h"
#include "objects/Component.h"

namespace Orvanta {

// What a window draws and a game without one only carries: plain data, which nobody writes back to.
template <class Self>
class Drawn : public Component {
public:
    // Those of the current peer that are active now.
    static const std::vector<Self*>& All() { return *_all; }

protected:
    void OnEnabled() override {
        _place = _all->size();
        _all->push_back(static_cast<Self*>(this));
    }
    void OnDisabled() override {
        if (_all->empty()) return;  // when the game ends, the list may go first
        Self* last = _all->back();
        (*_all)[_place] = last;
        last->_place = _place;
        _all->pop_back();
    }

private:
    static inline PerGame<std::vector<Self*>> _all;
    size_t _place = 0;
};

}  // namespace Orvanta
