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
    static const std::vector<Self*>& All() { return *_active; }

protected:
    void OnEnabled() override {
        _index = _active->size();
        _active->push_back(static_cast<Self*>(this));
    }
    void OnDisabled() override {
        // When a game instance ends, it may destroy its list before this component. `_active` is then a new,
        // empty list.
        if (_active->empty()) return;
        // Put the last component in this one's place, which is faster than moving all later components.
        Self* last = _active->back();
        (*_active)[_index] = last;
        last->_index = _index;
        _active->pop_back();
    }

private:
    static inline PerGameInstance<std::vector<Self*>> _active;
    size_t _index = 0;  // of this component in _active
};

}  // namespace Orvanta
