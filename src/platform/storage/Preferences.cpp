/*
 * Keeps named values in a map and mirrors them in a JSON file in the data folder. A store reads
 * the file once, while it is constructed, then joins a process-wide list. Set and Delete change
 * only the map and raise a flag; Save writes the whole map if the flag is up. The destructor and
 * an exit handler both call Save.
 */
#include "storage/Preferences.h"

#include <cstdlib>
#include <nlohmann/json.hpp>

#include "core/Files.h"
#include "core/GameInstance.h"
#include "core/Json.h"
#include "core/Log.h"
#include "storage/DamagedFile.h"
#include "storage/DataFolder.h"

namespace Orvanta {

namespace {

PerGameInstance<PreferenceStore> preferenceStore;

// The stores of all game instances. exit() saves them, because it doesn't destroy game instances that are
// local variables of main().
std::vector<PreferenceStore*>& OpenStores() {
    // Never deleted, so that the list still exists when exit() saves the stores.
    static auto& stores = *new std::vector<PreferenceStore*>;
    return stores;
}

PreferenceStore::Value ValueFromJson(const Json& json) {
    if (json.is_boolean()) return json.get<bool>();
    // is_number() is true for integers too, so this test must come first: otherwise a stored 1
    // would load as a float, and Get(key, 0) would return its fallback.
    if (json.is_number_integer()) return json.get<int32_t>();
    if (json.is_number()) return json.get<float>();
    return json.get<std::string>();
}

}  // namespace

PreferenceStore& Preferences() {
    return *preferenceStore;
}

void SaveAllPreferences() {
    for (PreferenceStore* store : OpenStores()) store->Save();
}

PreferenceStore::PreferenceStore() : _path(DataFolder() + "/preferences.json") {
    Load();
    [[maybe_unused]] static const int isRegistered = std::atexit(SaveAllPreferences);  // only once
    OpenStores().push_back(this);
}

PreferenceStore::~PreferenceStore() {
    // Leaves the list first, so that SaveAllPreferences can't reach a destroyed store.
    std::erase(OpenStores(), this);
    Save();
}

void PreferenceStore::Load() {
    if (!FileExists(_path)) return;
    try {
        const Json stored = ReadJsonFile(_path);
        // get_ref throws if the top level isn't an object, so a file holding [] is treated as
        // damaged too.
        for (const auto& [key, value] : stored.get_ref<const Json::object_t&>())
            if (value.is_primitive() && !value.is_null())  // NaN and infinity are stored as null
                _values[key] = ValueFromJson(value);
    } catch (...) {
        _values.clear();
        const std::string newPath = RenameDamagedFile(_path);
        LogCurrentException("can't read the preferences; the damaged file is kept as " + newPath);
    }
}

const PreferenceStore::Value* PreferenceStore::Find(std::string_view key) const {
    const auto found = _values.find(key);
    return found == _values.end() ? nullptr : &found->second;
}

void PreferenceStore::Set(std::string_view key, Value value) {
    _values.insert_or_assign(std::string(key), std::move(value));
    _hasChanges = true;
}

void PreferenceStore::Delete(std::string_view key) {
    const auto found = _values.find(key);
    if (found == _values.end()) return;
    _values.erase(found);
    _hasChanges = true;
}

void PreferenceStore::Save() {
    if (!_hasChanges) return;
    // No exception may leave Save, since the destructor and the exit handler call it, and an
    // exception there would end the process.
    try {
        constexpr int indent = 1;
        Json stored = Json::object();
        for (const auto& [key, value] : _values)
            std::visit([&](const auto& typedValue) { stored[key] = typedValue; }, value);
        ReplaceFile(_path, WriteJson(stored, indent));
        _hasChanges = false;
    } catch (...) {
        LogCurrentException("can't save the preferences");
    }
}

}  // namespace Orvanta
