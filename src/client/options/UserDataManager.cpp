#include "options/UserDataManager.h"

#include <nlohmann/json.hpp>

#include "account/AccountCache.h"
#include "core/EnumNames.h"
#include "core/Json.h"
#include "core/Log.h"
#include "data/localization/LocalizationManager.h"
#include "storage/Preferences.h"

namespace Orvanta {

namespace {

constexpr std::string_view OptionsKey = "GameOptionData", InputTypeKey = "_inputType",
                           LocaleKey = "_selectedLocale";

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
    UserData = AccountCache::Load();
    const Json options = StoredOptions();
    const auto type = OVInputType(Read(options, InputTypeKey, int32_t(GameOptionSaveData.InputType)));
    if (!EnumName(type).empty()) GameOptionSaveData.InputType = type;
    LocalizationManager::SelectLocale(LocaleType(Read(options, LocaleKey, int32_t(LocaleType::EN_US))));
}

void UserDataManager::SaveGameOptions() const {
    Json options = StoredOptions();
    options[InputTypeKey] = int32_t(GameOptionSaveData.InputType);
    Preferences().Set(OptionsKey, WriteJson(options));
}

}  // namespace Orvanta
