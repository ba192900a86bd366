#pragma once

#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <unordered_map>
#include <utility>
#include <vector>

#include "core/Text.h"
#include "objects/templates/TemplateValue.h"

namespace Orvanta {

// A hash map that keeps its entries in the order in which they were added. Game tables and fields of
// templates use it.
//
//     Dictionary<int, HeroData> Heroes;
//
//     if (const HeroData* hero = Heroes.Find(id)) ...
//     for (const auto& [id, hero] : Heroes) ...
//     for (const HeroData& hero : std::views::values(Heroes)) ...
//
// Adding a key can move the values, which invalidates references to them.
template <class TKey, class TValue>
class Dictionary {
    // Lets a std::string_view be looked up without creating a string.
    struct TextHash : std::hash<std::string_view> {
        using is_transparent = void;
    };
    static constexpr bool IsText = std::is_same_v<TKey, std::string>;
    using KeyArgument = std::conditional_t<IsText, std::string_view, const TKey&>;
    using Index = std::conditional_t<IsText, std::unordered_map<TKey, size_t, TextHash, std::equal_to<>>,
        std::unordered_map<TKey, size_t>>;

public:
    size_t Size() const { return _pairs.size(); }
    bool Empty() const { return _pairs.empty(); }
    bool Contains(KeyArgument key) const { return _indices.find(key) != _indices.end(); }

    TValue* Find(KeyArgument key) {
        const auto entry = _indices.find(key);
        return entry == _indices.end() ? nullptr : &_pairs[entry->second].second;
    }
    const TValue* Find(KeyArgument key) const { return const_cast<Dictionary*>(this)->Find(key); }

    // Throws std::out_of_range if the key is missing.
    TValue& operator[](KeyArgument key) {
        TValue* value = Find(key);
        if (!value) throw std::out_of_range(Format("there is no key {0}", key));
        return *value;
    }
    const TValue& operator[](KeyArgument key) const { return const_cast<Dictionary&>(*this)[key]; }

    // Throws std::invalid_argument if the key exists already.
    TValue& Add(TKey key, TValue value) {
        if (!_indices.emplace(key, Size()).second)
            throw std::invalid_argument(Format("the key {0} exists already", key));
        return _pairs.emplace_back(std::move(key), std::move(value)).second;
    }
    // Adds the key, or replaces its value without changing its position.
    void Set(TKey key, TValue value) {
        if (TValue* old = Find(key))
            *old = std::move(value);
        else
            Add(std::move(key), std::move(value));
    }
    void Clear() {
        _pairs.clear();
        _indices.clear();
    }

    auto begin() const { return _pairs.begin(); }
    auto end() const { return _pairs.end(); }

private:
    std::vector<std::pair<TKey, TValue>> _pairs;
    Index _indices;  // the position of each key in _pairs
};

// Reads a dictionary from a field of an object's template. Replaces all previous entries.
template <class TKey, class TValue>
void ReadValue(const TemplateValue& from, Dictionary<TKey, TValue>& dictionary) {
    dictionary.Clear();
    for (size_t i = 0; i < from.Count(); ++i) {
        TKey key{};
        TValue value{};
        ReadValue(from.Key(i), key);
        ReadValue(from[i], value);
        if (dictionary.Contains(key)) from.Key(i).Fail("exists already");
        dictionary.Add(std::move(key), std::move(value));
    }
}

}  // namespace Orvanta
