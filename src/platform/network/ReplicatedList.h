#pragma once

#include "network/ReplicatedEntries.h"

namespace Orvanta {

// A list of up to N values that is replicated to all peers:
//
//     ReplicatedList<ItemSlot, 1> ItemSlots{this, "ItemSlots", &OVRunner::OnItemSlotChanged};
//
//     if (ItemSlots.Empty()) ItemSlots.Add(slot);
//     ItemSlots.Edit(0)->Count -= 1;
template <class T, size_t N>
class ReplicatedList final : public ReplicatedEntries<detail::OneValue<T>, N, detail::EntryCount::Varying> {
    using Base = ReplicatedEntries<detail::OneValue<T>, N, detail::EntryCount::Varying>;

public:
    using Base::Base;
    using typename Base::Entry;

    detail::ReadOnly<Entry> operator[](size_t index) const {
        return this->EntryAt(this->CheckedIndex(index));
    }
    void Add(const Entry& value) { detail::Store<T>(this->Append(), T(value)); }
    void Set(size_t index, const Entry& value) {
        detail::Store<T>(this->Write() + this->OffsetOf(this->CheckedIndex(index)), T(value));
    }
    ReplicatedWords::Editor<T> Edit(size_t index) {
        return {*this, this->OffsetOf(this->CheckedIndex(index))};
    }
    void RemoveAt(size_t index) { this->Remove(this->CheckedIndex(index)); }
};

}  // namespace Orvanta
