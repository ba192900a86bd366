#include "core/Ref.h"

#include <stdexcept>
#include <string>

namespace Orvanta {

namespace {

// Each living object has a slot, which another object reuses later. `lives` has a number for each slot, which
// changes when the object in the slot is destroyed. A Ref remembers the number and reads as null when it has
// changed. The table itself is never destroyed, since refs in static variables may be used until the process
// ends.
struct LifeTable {
    std::vector<uint32_t> lives;
    std::vector<uint32_t> freeSlots;
};

LifeTable& Table() {
    static LifeTable& table = *new LifeTable;
    return table;
}

}  // namespace

constinit const uint32_t* Lives::current = nullptr;

void Lives::ThrowNull(std::string_view type) {
    throw std::logic_error(
        "a Ref<" + std::string(type) + "> is null: it was never set, or its target has been destroyed");
}

Referable::Referable() {
    LifeTable& table = Table();
    const bool needsNewSlot = table.freeSlots.empty();
    if (needsNewSlot) {
        table.freeSlots.push_back(uint32_t(table.lives.size()));
        table.lives.push_back(1);
        Lives::current = table.lives.data();  // the vector may have moved its elements
    }
    _slot = table.freeSlots.back();
    table.freeSlots.pop_back();
    _life = table.lives[_slot];
}

Referable::~Referable() {
    EndLife();
}

void Referable::EndLife() {
    if (!Alive()) return;
    ++Table().lives[_slot];
    Table().freeSlots.push_back(_slot);
}

void Referable::DeleteWhenUnpinned() {
    EndLife();
    _isDeletedWhenUnpinned = true;
    if (_pins == 0) delete this;
}

void Referable::Unpin() {
    if (--_pins == 0 && _isDeletedWhenUnpinned) delete this;
}

}  // namespace Orvanta
