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
    struct HashOfText : std::hash<std::string_view> {
        using is_transparent = void;
    };
    static constexpr bool IsText = std::is_same_v<TKey, std::string>;
    using Wanted = std::conditional_t<IsText, std::string_view, const TKey&>;
    using Index = std::conditional_t<IsText, std::unordered_map<TKey, size_t, HashOfText, std::equal_to<>>,
        std::unordered_map<TKey, size_t>>;

public:
    size_t Size() const { return _pairs.size(); }
    bool Empty() const { return _pairs.empty(); }
    bool Contains(Wanted key) const { return _places.find(key) != _places.end(); }

    TValue* Find(Wanted key) {
        const auto place = _places.find(key);
        return place == _places.end() ? nullptr : &_pairs[place->second].second;
    }
    const TValue* Find(Wanted key) const { return const_cast<Dictionary*>(this)->Find(key); }

    // Throws std::out_of_range if the key is missing.
    TValue& operator[](Wanted key) {
        TValue* value = Find(key);
        if (!value) throw std::out_of_range(Format("there is nothing under the key {0}", key));
        return *value;
    }
    const TValue& operator[](Wanted key) const { return const_cast<Dictionary&>(*this)[key]; }

    // Throws std::invalid_argument if the key exists already.
    TValue& Add(TKey key, TValue value) {
        if (!_places.emplace(key, Size()).second)
            throw std::invalid_argument(Format("the key {0} is there already", key));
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
        _places.clear();
    }

    auto begin() const { return _pairs.begin(); }
    auto end() const { return _pairs.end(); }

private:
    std::vector<std::pair<TKey, TValue>> _pairs;
    Index _places;
};

template <class TKey, class TValue>
void ReadValue(const TemplateValue& from, Dictionary<TKey, TValue>& into) {
    into.Clear();
    for (size_t i = 0; i < from.Count(); ++i) {
        TKey key{};
        TValue value{};
        ReadValue(from.Key(i), key);
        ReadValue(from[i], value);
        if (into.Contains(key)) from.Key(i).Fail("is there twice");
        into.Add(std::move(key), std::move(value));
    }
}

}  // namespace Orvanta
