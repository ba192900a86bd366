/*
 * Keeps options as one JSON object in the preferences: initialization reads them and selects the
 * locale, and saving merges the input type and screen mode into what is stored.
 */
#include "options/UserDataManager.h"

#include <nlohmann/json.hpp>

#include "core/EnumNames.h"
#include "core/Json.h"
#include "core/Log.h"
#include "data/localization/LocalizationManager.h"
#include "storage/Preferences.h"

namespace Orvanta {

namespace {

constexpr std::string_view OptionsKey = "GameOptionData", InputTypeKey = "_inputType",
                           LocaleKey = "_selectedLocale", ScreenModeKey = "_screenMode",
                           QualityKey = "_gameQuality";

// A missing key reads as -1, which names no ScreenMode or GameQuality, so the result is empty. A
// stored 2 gives ScreenMode::Windowed.
template <class Choice>
std::optional<Choice> ReadChoice(const Json& options, std::string_view key) {
    const auto choice = Choice(Read(options, key, -1));
    return EnumName(choice).empty() ? std::nullopt : std::optional(choice);
}

// Falls back to an empty object, because callers look up keys in the result. Text that can't be
// parsed is logged, while valid JSON of another type, such as [1], is dropped silently.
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
    const Json options = StoredOptions();
    auto& own = GameOptionSaveData;
    own.InputType = ReadChoice<OVInputType>(options, InputTypeKey).value_or(own.InputType);
    own.ScreenMode = ReadChoice<ScreenMode>(options, ScreenModeKey).value_or(own.ScreenMode);
    own.GameQuality = ReadChoice<GameQuality>(options, QualityKey);
    LocalizationManager::SelectLocale(LocaleType(Read(options, LocaleKey, int32_t(LocaleType::EN_US))));
}

void UserDataManager::SaveGameOptions() const {
    // Starts from the stored object, so that keys not written below, such as the locale, survive.
    Json options = StoredOptions();
    // Saved as numbers, so reordering the enumerators would change what existing saves mean.
    options[InputTypeKey] = int32_t(GameOptionSaveData.InputType);
    options[ScreenModeKey] = int32_t(GameOptionSaveData.ScreenMode);
    Preferences().Set(OptionsKey, WriteJson(options));
}

}  // namespace Orvanta
