#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <variant>

namespace Orvanta {

// Small things that the game remembers about this player and machine, by name.
//
//     Preferences().Set("FullScreen", 1);
//     const int mode = Preferences().Get("FullScreen", 0);
//
// A value reads back at once. It reaches the disk with Save, which each change of scenes does too, and at latest when
// the peer or the process ends.
// The file is always replaced whole. Of two games that share a data folder each keeps what it read at its
// start, and the one that saves last leaves its own state.
class PreferenceStore {
public:
    using Value = std::variant<bool, int32_t, float, std::string>;

    PreferenceStore();
    ~PreferenceStore();
    PreferenceStore(const PreferenceStore&) = delete;
    PreferenceStore& operator=(const PreferenceStore&) = delete;

    // The fallback says which type is wanted; a value of another type counts as missing.
    template <class T>
    T Get(std::string_view key, T fallback) const {
        const Value* value = Find(key);
        const T* wanted = value ? std::get_if<T>(value) : nullptr;
        return wanted ? *wanted : fallback;
    }
    std::string Get(std::string_view key, const char* fallback) const {
        return Get(key, std::string(fallback));
    }
    bool Has(std::string_view key) const { return Find(key); }

    void Set(std::string_view key, Value value);
    void Delete(std::string_view key);

    void
    Save();  // the game goes on with a full disk, or a folder that can't be written, and says so in its log

private:
    const Value* Find(std::string_view key) const;
    void Load();

    std::string _path;
    std::map<std::string, Value, std::less<>> _values;
    bool _changed = false;
};

PreferenceStore& Preferences();
void SaveAllPreferences();  // of each game in this process, for its sudden end

}  // namespace Orvanta
