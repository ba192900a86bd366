#include "account/UserDataManager.h"

#include <nlohmann/json.hpp>

#include "account/AccountCache.h"
#include "account/AuthManager.h"
#include "account/OVServiceEndpointFactory.h"
#include "core/EnumNames.h"
#include "core/Json.h"
#include "core/Log.h"
#include "core/Text.h"
#include "events/EventBus.h"
#include "storage/Preferences.h"

namespace Orvanta {

namespace {

constexpr std::string_view OptionsKey = "GameOptionData", InputTypeKey = "_inputType",
                           LocaleKey = "_selectedLocale", RegionKey = "_selectedRegion",
                           ScreenModeKey = "_screenMode", QualityKey = "_gameQuality",
                           ModeKey = "_selectedGameMode";

// Reads a constant of the enum Choice from the stored settings. Returns nothing if it is missing or invalid.
template <class Choice>
std::optional<Choice> ReadChoice(const Json& options, std::string_view key) {
    constexpr int missing = -1;
    const auto choice = Choice(Read(options, key, missing));
    const bool isValid = !EnumName(choice).empty();
    return isValid ? std::optional(choice) : std::nullopt;
}

// Calls `visit` with the key and the value of each setting for the volume and for muting. The stored settings
// have separate keys for the sounds of the user interface and for other sounds. The game doesn't distinguish
// these sounds, so it stores the same value under both keys.
template <class Options, class Visitor>
void ForEachVolume(Options& options, const Visitor& visit) {
    visit("_globalVolume", options.GlobalVolume);
    visit("_muteAll", options.MuteAll);
    visit("_musicVolume", options.MusicVolume);
    visit("_muteMusic", options.MuteMusic);
    visit("_uiSoundVolume", options.SoundVolume);
    visit("_soundVolume", options.SoundVolume);
    visit("_muteUI", options.MuteSound);
    visit("_muteSound", options.MuteSound);
}

Json StoredOptions() {
    const std::string text = Preferences().Get(OptionsKey, "{}");
    try {
        if (Json options = ParseJson(text, OptionsKey); options.is_object()) return options;
    } catch (...) {
        LogCurrentException("Can't read the stored settings");
    }
    return Json::object();
}

const PermanentListener<SignOutEvent> clearAccount([](const SignOutEvent&) {
    UserDataManager::Instance().UserData = {};
    AccountCache::Clear();
});

}  // namespace

// Loads the account and the settings that are stored on this device.
void UserDataManager::InitializeSingleton() {
    UserData = AccountCache::Load();
    const Json options = StoredOptions();
    auto& settings = GameOptionSaveData;
    settings.InputType = ReadChoice<OVInputType>(options, InputTypeKey).value_or(settings.InputType);
    settings.ScreenMode = ReadChoice<ScreenMode>(options, ScreenModeKey).value_or(settings.ScreenMode);
    settings.GameQuality = ReadChoice<GameQuality>(options, QualityKey);  // empty if none was chosen
    const auto readVolume = [&options](const char* key, auto& value) { value = Read(options, key, value); };
    ForEachVolume(settings, readVolume);
    settings.SelectedGameMode = Read(options, ModeKey, settings.SelectedGameMode);
    settings.SelectedRegion = Read(options, RegionKey, settings.SelectedRegion);
    // None is a valid constant, but not a language, so it is treated like a missing setting.
    const LocaleType locale = ReadChoice<LocaleType>(options, LocaleKey).value_or(LocaleType::None);
    if (locale != LocaleType::None) settings.SelectedLocale = locale;
    LocalizationManager::SelectLocale(settings.SelectedLocale);
}

void UserDataManager::SelectRegion(std::string_view region) {
    GameOptionSaveData.SelectedRegion = Lower(region);
    OVServiceEndpointFactory::SetCurrentRegion(region);
    SaveGameOptions();
}

void UserDataManager::SaveGameOptions() const {
    Json options = StoredOptions();
    options[InputTypeKey] = int32_t(GameOptionSaveData.InputType);
    options[RegionKey] = GameOptionSaveData.SelectedRegion;
    options[ScreenModeKey] = int32_t(GameOptionSaveData.ScreenMode);
    options[ModeKey] = GameOptionSaveData.SelectedGameMode;
    options[LocaleKey] = int32_t(GameOptionSaveData.SelectedLocale);
    if (const auto quality = GameOptionSaveData.GameQuality) options[QualityKey] = int32_t(*quality);
    const auto storeVolume = [&options](const char* key, const auto& value) { options[key] = value; };
    ForEachVolume(GameOptionSaveData, storeVolume);
    Preferences().Set(OptionsKey, WriteJson(options));
    Post(GameOptionsEvent{});
}

}  // namespace Orvanta
