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

// Values under keys, in the order in which the keys came: game tables, and maps that templates fill.
//
//     Dictionary<int, HeroData> Heroes;
//
//     if (const HeroData* hero = Heroes.Find(id)) ...
//     for (const auto& [id, hero] : Heroes) ...
//     for (const HeroData& hero : std::views::values(Heroes)) ...
//
// A new key may move the values, so take no reference across it.
template <class TKey, class TValue>
class Dictionary {
    // Texts are looked up without making a string of them first.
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

    // The key must be there.
    TValue& operator[](Wanted key) {
        TValue* value = Find(key);
        if (!value) throw std::out_of_range(Format("there is nothing under the key {0}", key));
        return *value;
    }
    const TValue& operator[](Wanted key) const { return const_cast<Dictionary&>(*this)[key]; }

    // The key must be new.
    TValue& Add(TKey key, TValue value) {
        if (!_places.emplace(key, Size()).second)
            throw std::invalid_argument(Format("the key {0} is there already", key));
        return _pairs.emplace_back(std::move(key), std::move(value)).second;
    }
    // Adds the key, or replaces its value, which keeps its place.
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
