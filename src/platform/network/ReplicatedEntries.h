#pragma once

#include <algorithm>
#include <cstddef>
#include <iterator>
#include <string>
#include <vector>

#include "network/Replicated.h"

namespace Orvanta {

namespace detail {

// The layout of a container with N entries in the state: the number of used entries, if that varies, then all
// entries. Unused ones are zero.
template <class Row, size_t N, bool Varies>
struct Entries {
    using Value = std::vector<typename Row::Value>;
    static constexpr NumbersAs Numbers = NumbersAs::Exact;
    static constexpr uint16_t Words = Varies + N * Row::Words;
    static_assert(Varies + N * Row::Words <= UINT16_MAX, "too large for a behaviour's state");

    static constexpr size_t WordOf(size_t index) { return Varies + index * Row::Words; }
    static size_t Size(const uint32_t* words) { return Varies ? std::min<size_t>(*words, N) : N; }
    static Value Load(const uint32_t* words) {
        Value entries;
        entries.reserve(Size(words));
        for (size_t i = 0; i < Size(words); ++i) entries.push_back(Row::Load(words + WordOf(i)));
        return entries;
    }
};

}  // namespace detail

// The base class of ReplicatedArray, ReplicatedList and ReplicatedDictionary. Reading an entry returns a
// copy; the property's own functions change it. Change callbacks get the old and the new entries as vectors.
template <class Row, size_t N, bool Varies>
class ReplicatedEntries : public ReplicatedProperty<detail::Entries<Row, N, Varies>> {
    using Layout = detail::Entries<Row, N, Varies>;

public:
    using Entry = typename Row::Value;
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
        using reference = typename Row::InLoop;
        using pointer = void;

        Iterator(const ReplicatedEntries& of, size_t at) : _of(&of), _at(at) {}
        reference operator*() const { return _of->EntryAt(_at); }
        Iterator& operator++() { return ++_at, *this; }
        Iterator operator++(int) { return {*_of, _at++}; }
        friend bool operator==(const Iterator&, const Iterator&) = default;

    private:
        const ReplicatedEntries* _of;
        size_t _at;
    };
    Iterator begin() const { return {*this, 0}; }
    Iterator end() const { return {*this, Size()}; }

protected:
    static constexpr size_t WordOf(size_t index) { return Layout::WordOf(index); }
    Entry EntryAt(size_t index) const { return Row::Load(this->Read() + WordOf(index)); }
    size_t Checked(size_t index) const {
        if (index >= Size()) this->Fail("has no entry " + std::to_string(index));
        return index;
    }

    // Adds an entry and returns its words. Throws if the container is full.
    uint32_t* Append() {
        const size_t size = Size();
        if (size == N) this->Fail("is full: it holds " + std::to_string(N));
        uint32_t* const words = this->Write();
        *words = uint32_t(size + 1);
        return words + WordOf(size);
    }
    void Remove(size_t index) {
        const size_t size = Size();
        uint32_t* const words = this->Write();
        std::copy(words + WordOf(index + 1), words + WordOf(size), words + WordOf(index));
        std::fill(words + WordOf(size - 1), words + WordOf(size), 0);
        *words = uint32_t(size - 1);
    }
};

}  // namespace Orvanta
