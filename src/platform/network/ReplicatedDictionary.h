#pragma once

#include <optional>

#include "network/ReplicatedEntries.h"

namespace Orvanta {

namespace detail {

template <class K, class V>
struct KeyAndValue {
    using Value = std::pair<typename GameTypeOf<K>::Type, typename GameTypeOf<V>::Type>;
    using IteratorValue =
        const std::pair<const typename Value::first_type, const typename Value::second_type>;
    static constexpr uint16_t Words = WordCount<K> + WordCount<V>;
    static Value Load(const uint32_t* words) {
        return {OneValue<K>::Load(words), OneValue<V>::Load(words + WordCount<K>)};
    }
};

}  // namespace detail

// A dictionary of up to N entries that is replicated to all peers. Entries keep the order in which they were
// added.
//
//     ReplicatedDictionary<PlayerRef, int, 17> winTracker{this, "winTracker"};
//
//     winTracker.Set(winner, winTracker.Find(winner).value_or(0) + 1);
//     for (const auto [player, wins] : winTracker) ...
template <class K, class V, size_t N>
class ReplicatedDictionary final
    : public ReplicatedEntries<detail::KeyAndValue<K, V>, N, detail::EntryCount::Varying> {
    using Base = ReplicatedEntries<detail::KeyAndValue<K, V>, N, detail::EntryCount::Varying>;

public:
    using Key = typename GameTypeOf<K>::Type;
    using Value = typename GameTypeOf<V>::Type;
    using Base::Base;

    bool Contains(const Key& key) const { return IndexOf(key) != NotFound; }
    std::optional<const Value> Find(const Key& key) const {
        const size_t index = IndexOf(key);
        if (index == NotFound) return {};
        return this->EntryAt(index).second;
    }
    // Throws if the key exists already.
    void Add(const Key& key, const Value& value) {
        if (Contains(key)) this->Fail("already has this key");
        Append(key, value);
    }
    // Adds an entry, or replaces the value of an existing one, which keeps its position.
    void Set(const Key& key, const Value& value) {
        const size_t index = IndexOf(key);
        if (index == NotFound) return Append(key, value);
        detail::Store<V>(this->Write() + this->OffsetOf(index) + detail::WordCount<K>, V(value));
    }
    ReplicatedWords::Editor<V> Edit(const Key& key) {
        const size_t index = IndexOf(key);
        if (index == NotFound) this->Fail("has no such key");
        return {*this, this->OffsetOf(index) + detail::WordCount<K>};
    }
    // Returns false if there is no such key.
    bool Remove(const Key& key) {
        const size_t index = IndexOf(key);
        if (index == NotFound) return false;
        Base::Remove(index);
        return true;
    }

private:
    static constexpr size_t NotFound = N;

    void Append(const Key& key, const Value& value) {
        uint32_t* const words = Base::Append();
        detail::Store<K>(words, K(key));
        detail::Store<V>(words + detail::WordCount<K>, V(value));
    }
    // Returns the index of the entry with this key, or NotFound. Compares the keys as they are stored in the
    // state.
    size_t IndexOf(const Key& key) const {
        uint32_t keyWords[detail::WordCount<K>];
        detail::Store<K>(keyWords, K(key));
        const uint32_t* const words = this->Read();
        for (size_t i = 0, size = this->Size(); i < size; ++i)
            if (std::equal(std::begin(keyWords), std::end(keyWords), words + this->OffsetOf(i))) return i;
        return NotFound;
    }
};

}  // namespace Orvanta
