#pragma once

#include <algorithm>
#include <cstddef>
#include <iterator>
#include <string>
#include <vector>

#include "network/Replicated.h"

namespace Orvanta {

namespace detail {

enum class EntryCount { Fixed, Varying };

// Says how a container with N entries is stored in the state. If the number of used entries can vary, it is
// the first word. Then all N entries follow, and unused ones are zero.
template <class EntryLayout, size_t N, EntryCount Count>
struct Entries {
    using Value = std::vector<typename EntryLayout::Value>;
    static constexpr ValueKind KindOfValue = ValueKind::Exact;
    static constexpr size_t CountWords = Count == EntryCount::Varying ? 1 : 0;
    static constexpr uint16_t Words = CountWords + N * EntryLayout::Words;
    static_assert(CountWords + N * EntryLayout::Words <= UINT16_MAX, "too large for a behaviour's state");

    static constexpr size_t OffsetOf(size_t index) { return CountWords + index * EntryLayout::Words; }
    static size_t Size(const uint32_t* words) {
        if (Count == EntryCount::Fixed) return N;
        return std::min<size_t>(words[0], N);  // a hostile host may send a larger number
    }
    static Value Load(const uint32_t* words) {
        Value entries;
        entries.reserve(Size(words));
        for (size_t i = 0; i < Size(words); ++i) entries.push_back(EntryLayout::Load(words + OffsetOf(i)));
        return entries;
    }
};

}  // namespace detail

// The base class of ReplicatedArray, ReplicatedList and ReplicatedDictionary. Reading an entry returns a
// copy. To change an entry, use the functions of the property, such as Set. Change callbacks get the old and
// the new entries as vectors.
template <class EntryLayout, size_t N, detail::EntryCount Count>
class ReplicatedEntries : public ReplicatedProperty<detail::Entries<EntryLayout, N, Count>> {
    using Layout = detail::Entries<EntryLayout, N, Count>;

public:
    using Entry = typename EntryLayout::Value;
    using ReplicatedProperty<Layout>::ReplicatedProperty;

    static constexpr size_t Capacity() { return N; }
    size_t Size() const { return Layout::Size(this->Read()); }
    bool Empty() const { return Size() == 0; }
    void Clear() { std::fill_n(this->Write(), Layout::Words, 0); }

    // To remove entries while iterating, iterate over the copy that Get() returns.
    class Iterator {
    public:
        using iterator_category = std::input_iterator_tag;
        using difference_type = std::ptrdiff_t;
        using value_type = Entry;
        using reference = typename EntryLayout::IteratorValue;
        using pointer = void;

        Iterator(const ReplicatedEntries& entries, size_t index) : _entries(&entries), _index(index) {}
        reference operator*() const { return _entries->EntryAt(_index); }
        Iterator& operator++() { return ++_index, *this; }
        Iterator operator++(int) { return {*_entries, _index++}; }
        friend bool operator==(const Iterator&, const Iterator&) = default;

    private:
        const ReplicatedEntries* _entries;
        size_t _index;
    };
    Iterator begin() const { return {*this, 0}; }
    Iterator end() const { return {*this, Size()}; }

protected:
    static constexpr size_t OffsetOf(size_t index) { return Layout::OffsetOf(index); }
    Entry EntryAt(size_t index) const { return EntryLayout::Load(this->Read() + OffsetOf(index)); }
    size_t CheckedIndex(size_t index) const {
        if (index >= Size()) this->Fail("has no entry " + std::to_string(index));
        return index;
    }

    // --- for EntryCount::Varying, where the first word is the number of entries

    // Adds an entry and returns a pointer to its first word. Throws if the container is full.
    uint32_t* Append() {
        const size_t size = Size();
        if (size == N) this->Fail("is full: it holds " + std::to_string(N));
        uint32_t* const words = this->Write();
        words[0] = uint32_t(size + 1);
        return words + OffsetOf(size);
    }
    void Remove(size_t index) {
        const size_t size = Size();
        uint32_t* const words = this->Write();
        std::copy(words + OffsetOf(index + 1), words + OffsetOf(size), words + OffsetOf(index));
        std::fill(words + OffsetOf(size - 1), words + OffsetOf(size), 0);
        words[0] = uint32_t(size - 1);
    }
};

}  // namespace Orvanta
