#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <variant>

namespace Orvanta {

// Named values that the game stores on this device, such as settings.
//
//     Preferences().Set("FullScreen", 1);
//     const int mode = Preferences().Get("FullScreen", 0);
//
// Set changes the value in memory. Save writes all values to disk; it is called at each change of scenes, and
// when the game instance or the process ends.
//
// Two games that share a data folder don't see each other's changes: each reads the file once, and the last
// one that saves changes overwrites those of the other.
class PreferenceStore {
public:
    using Value = std::variant<bool, int32_t, float, std::string>;

    PreferenceStore();
    ~PreferenceStore();
    PreferenceStore(const PreferenceStore&) = delete;
    PreferenceStore& operator=(const PreferenceStore&) = delete;

    // Returns the fallback if there is no value with this name and the fallback's type.
    template <class T>
    T Get(std::string_view key, T fallback) const {
        const Value* value = Find(key);
        const T* typedValue = value ? std::get_if<T>(value) : nullptr;
        return typedValue ? *typedValue : fallback;
    }
    std::string Get(std::string_view key, const char* fallback) const {
        return Get(key, std::string(fallback));
    }
    bool Has(std::string_view key) const { return Find(key); }

    void Set(std::string_view key, Value value);
    void Delete(std::string_view key);

    // Logs an error if the file can't be written; the next Save tries again.
    void Save();

private:
    const Value* Find(std::string_view key) const;
    void Load();

    std::string _path;
    std::map<std::string, Value, std::less<>> _values;
    bool _hasChanges = false;
};

PreferenceStore& Preferences();  // those of the current game instance
// Saves the preferences of all game instances. Needed when the process ends without destroying its game
// instances.
void SaveAllPreferences();

}  // namespace Orvanta
