#include "options/UserDataManager.h"

#include <nlohmann/json.hpp>

#include "core/EnumNames.h"
#include "core/Json.h"
#include "core/Log.h"
#include "storage/Preferences.h"

namespace Orvanta {

namespace {

constexpr std::string_view OptionsKey = "GameOptionData", InputTypeKey = "_inputType";

Json StoredOptions() {
    const std::string text = Preferences().Get(OptionsKey, "{}");
    try {
        if (Json options = ParseJson(text, OptionsKey); options.is_object()) return options;
    } catch (...) {
        LogCurrentException("The options can't be read");
    }
    return Json::object();
}

}  // namespace

void UserDataManager::InitializeSingleton() {
    const auto type = OVInputType(Read(StoredOptions(), InputTypeKey, int32_t(GameOptionSaveData.InputType)));
    if (!EnumName(type).empty()) GameOptionSaveData.InputType = type;
}

void UserDataManager::SaveGameOptions() const {
    Json options = StoredOptions();
    options[InputTypeKey] = int32_t(GameOptionSaveData.InputType);
    Preferences().Set(OptionsKey, WriteJson(options));
}

}  // namespace Orvanta
