#pragma once

#include <vector>

#include "core/GameInstance.h"
#include "objects/Component.h"

namespace Orvanta {

// The base class of components that describe what the window draws. They are plain data: the window reads
// them, and a game without a window ignores them.
template <class Self>
class Drawn : public Component {
public:
    // Returns the active components of this class in the current game instance.
    static const std::vector<Self*>& All() { return *_all; }

protected:
    void OnEnabled() override {
        _place = _all->size();
        _all->push_back(static_cast<Self*>(this));
    }
    void OnDisabled() override {
        if (_all->empty()) return;  // at the end of the game, the list may be destroyed before the component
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
