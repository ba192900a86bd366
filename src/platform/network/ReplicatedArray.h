#pragma once

#include <span>

#include "network/ReplicatedEntries.h"

namespace Orvanta {

// An array of N values that is replicated to all peers. All values are zero at first.
//
//     ReplicatedArray<PlayerHero, 3> SwitchingRunners{this, "SwitchingRunners"};
//
//     SwitchingRunners.Set(slot, hero);
//     SwitchingRunners.Edit(slot)->HeroLevel += 1;
template <class T, size_t N>
class ReplicatedArray final : public ReplicatedEntries<detail::OneValue<T>, N, detail::EntryCount::Fixed> {
    using Base = ReplicatedEntries<detail::OneValue<T>, N, detail::EntryCount::Fixed>;

public:
    using Base::Base;
    using typename Base::Entry;

    detail::ReadOnly<Entry> operator[](size_t index) const {
        return this->EntryAt(this->CheckedIndex(index));
    }
    void Set(size_t index, const Entry& value) {
        detail::Store<T>(this->Write() + this->OffsetOf(this->CheckedIndex(index)), T(value));
    }
    // Sets the first entries and leaves the others as they are. Ignores values beyond the N-th.
    void SetFirstEntries(std::span<const Entry> values) {
        for (size_t i = 0; i < std::min(N, values.size()); ++i) Set(i, values[i]);
    }
    ReplicatedWords::Editor<T> Edit(size_t index) {
        return {*this, this->OffsetOf(this->CheckedIndex(index))};
    }
};

}  // namespace Orvanta
