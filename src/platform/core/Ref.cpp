#include "core/Ref.h"

#include <stdexcept>
#include <string>

namespace Orvanta {

namespace {

// Each living object has a slot, which another object can reuse later. The slot's generation is a number that
// grows when the object in the slot is destroyed. A Ref remembers the generation, and reads as null when the
// slot has a different generation.
struct SlotTable {
    std::vector<uint32_t> generations;  // by slot
    std::vector<uint32_t> freeSlots;
};

// The table is never destroyed, since refs in static variables may be used until the process ends.
SlotTable& Table() {
    static SlotTable& table = *new SlotTable;
    return table;
}

// Returns a slot without an object. Adds one if all are used.
uint32_t ReserveSlot() {
    SlotTable& table = Table();
    if (table.freeSlots.empty()) {
        constexpr uint32_t firstGeneration = 1;
        table.generations.push_back(firstGeneration);
        // Inline functions read the vector by this pointer. Update it, since the vector may have moved its
        // elements.
        Slots::generationData = table.generations.data();
        return uint32_t(table.generations.size() - 1);
    }
    const uint32_t slot = table.freeSlots.back();
    table.freeSlots.pop_back();
    return slot;
}

}  // namespace

constinit const uint32_t* Slots::generationData = nullptr;

void Slots::ThrowNull(std::string_view type) {
    throw std::logic_error(
        "a Ref<" + std::string(type) + "> is null: it was never set, or its target has been destroyed");
}

Referable::Referable() : _slot(ReserveSlot()), _generation(Slots::GenerationOf(_slot)) {}

Referable::~Referable() {
    EndLife();
}

void Referable::EndLife() {
    if (!Alive()) return;
    ++Table().generations[_slot];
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
