#include "settings/SettingUI.h"

#include "account/FrontendServiceClient.h"
#include "account/OVServiceEndpointFactory.h"
#include "app/Desktop.h"
#include "calls/UserData.h"
#include "core/Files.h"
#include "core/Text.h"
#include "foundations/Utils.h"
#include "interfaces/PopupOnError.h"
#include "level/storage/MapUtils.h"
#include "presentation/UIManager.h"
#include "presentation/popups/CommonDialogUI.h"
#include "presentation/popups/CommonLoadingUI.h"
#include "scenes/GameSceneManager.h"
#include "settings/EnterNickNameUI.h"
#include "settings/ExternalSignIn.h"
#include "settings/InGameConfigUI.h"
#include "settings/RegionsUI.h"
#include "storage/Preferences.h"
#include "tasks/Waits.h"

namespace Orvanta {

REGISTER_COMPONENT(SettingUI)

namespace {

GameOptionSaveData& Options() {
    return UserDataManager::Instance().GameOptionSaveData;
}

// Connects the slider with `volume`, a field of the player's options. Saves the options when the player moves
// the slider.
void SaveOnChange(const Slider& slider, int& volume) {
    slider.Changed().Add([&volume](float value) {
        volume = int(value);
        UserDataManager::Instance().SaveGameOptions();
    });
}

// Connects each toggle with a value of `setting`, a field of the player's options. Saves the options when the
// player switches a toggle on.
template <class Choice, class Setting>
void SaveOnChange(const std::map<Choice, Toggle>& toggles, Setting& setting) {
    for (const auto& [choice, toggle] : toggles)
        toggle.Changed().Add([&setting, choice = choice](bool isOn) {
            if (!isOn) return;
            setting = choice;
            UserDataManager::Instance().SaveGameOptions();
        });
}

// Signs out and returns to the title, which then waits until a player presses a button.
void SignOut() {
    AuthManager::Instance().SignOutOfDevice();
    UserDataManager::Instance().SelectRegion("");  // the next player may want another region
    GameSceneManager::SetGameScene(SceneType::TITLE);
}

// Lets the player select a region. If the region has changed, signs out and opens the title, because each
// region has accounts of its own.
Task<> ChangeRegion() {
    const std::string previousRegion = Options().SelectedRegion;
    const Task<> choice = RegionsUI::Choose();
    co_await choice;
    if (Options().SelectedRegion == previousRegion) co_return;
    AuthManager::Instance().SignOut();
    GameSceneManager::SetGameScene(SceneType::TITLE);
}

Task<> DeleteAccount() {
    CommonLoadingUI::Open();
    const std::string playerId = AuthManager::Instance().User();
    const auto call = FrontendServiceClient::Instance().Call(Calls::UserData::DeleteUser);
    const Task<> callEnd = WithoutResult(call);
    const Task<bool> deletion = Utils::PopupOnErrorAsync(
        callEnd, LocalizationManager::Get(LocalizationKey::ERROR_MSG_FAILED_TO_DELETE_ACCOUNT));
    const bool isDeleted = co_await deletion;
    CommonLoadingUI::Close();
    if (!isDeleted) co_return;
    SignOut();
    DeleteFolder(MapUtils::MapLocalPath(playerId));  // contains the player's maps and drafts
}

Task<> LinkWithGoogle() {
    const CommonLoadingUI::Shown waiting;
    const Task<bool> link =
        SignInOrExplain(AuthManager::Instance().LinkWith(GoogleAccounts), "error_msg_failed_to_connect");
    const bool isLinked = co_await link;
    // TrySync posts a UserDataSyncEvent, which refreshes this screen.
    if (isLinked) FrontendServiceClient::Instance().TrySync();
}

// Returns the address of the region's privacy policy. Empty if the region has no website.
std::string PolicyPage() {
    const std::string& site = OVServiceEndpointFactory::CurrentStageInfo().WebSite;
    return site.empty() ? "" : Utils::UrlCombine({site, "privacy-policy/"});
}

}  // namespace

void SettingUI::OnCreated() {
    SaveOnChange(_sliderGlobalVolume, Options().GlobalVolume);
    SaveOnChange(_sliderMusicVolume, Options().MusicVolume);
    SaveOnChange(_sliderSoundVolume, Options().SoundVolume);
    SaveOnChange(_tglLocale, Options().SelectedLocale);
    // Saving the options also applies the screen mode and the graphics quality, but not the language.
    for (const auto& [locale, toggle] : _tglLocale)
        toggle.Changed().Add([locale = locale](bool isOn) {
            if (isOn) LocalizationManager::SelectLocale(locale);
        });
    SaveOnChange(_tglScreenMode, Options().ScreenMode);
    SaveOnChange(_tglGraphic, Options().GameQuality);
    _btnControls.Clicked().Add([] { UIManager::Instance().OpenUI<InGameConfigUI>(); });
    _btnChangeNickname.Clicked().Add([] { EnterNickNameUI::Open(); });
    _btnRegions.Clicked().Add([] { ChangeRegion(); });
    _btnConnectGoogle.Clicked().Add([] { LinkWithGoogle(); });
    _btnUUID.Clicked().Add(*this, &SettingUI::OnClickUUID);
    _btnSignOut.Clicked().Add(&SettingUI::OnClickSignOut);
    _btnDeleteAccount.Clicked().Add(&SettingUI::OnClickDeleteAccount);
    _btnExitGame.Clicked().Add([] { UIManager::Instance().OpenUI<PauseUI>(); });  // asks for confirmation
    _btnPolicy.Clicked().Add([] { OpenInBrowser(PolicyPage()); });
    _btnSupport.Clicked().Add([] { OpenInBrowser(OVServiceEndpointFactory::CurrentStageInfo().SupportUrl); });
    _btnSurvey.Clicked().Add([] { OpenInBrowser(OVServiceEndpointFactory::CurrentStageInfo().SurveyUrl); });
    _btnBack.Clicked().Add([] { UIManager::Instance().CloseUI<SettingUI>(); });
}

void SettingUI::OnEnabled() {
    StartListening();
    const GameOptionSaveData& options = Options();
    _sliderGlobalVolume.SetValueSilently(float(options.GlobalVolume));
    _sliderMusicVolume.SetValueSilently(float(options.MusicVolume));
    _sliderSoundVolume.SetValueSilently(float(options.SoundVolume));
    _tglLocale[options.SelectedLocale].SetOnSilently(true);
    // The mode Borderless has no toggle of its own, so the toggle for full screen is on.
    const bool isWindowed = options.ScreenMode == ScreenMode::Windowed;
    _tglScreenMode[isWindowed ? ScreenMode::Windowed : ScreenMode::FullScreen].SetOnSilently(true);
    const GameQuality defaultQuality = HasGraphicsCard() ? GameQuality::High : GameQuality::Low;
    const GameQuality quality = options.GameQuality.value_or(defaultQuality);
    _tglGraphic[quality].SetOnSilently(true);
    Refresh();
}

void SettingUI::OnClose() {
    Preferences().Save();
}

void SettingUI::Refresh() {
    _touchControls.SetActive(InGameConfigUI::HasUsefulSettings());
    const UserData& player = UserDataManager::Instance().UserData;
    _textNickname.Set(player.Nickname);
    _textUUID.Set(player.UserId);
    RefreshConnectButtons();
    _btnRegions.SetActive(RegionsUI::HasChoice());
    const std::string regionName = LocalizationManager::Get(Format("region_{0}", Options().SelectedRegion));
    _textRegion.Set(Format(LocalizationManager::Get("setting_region"), regionName));
    const StageInfo& region = OVServiceEndpointFactory::CurrentStageInfo();
    _btnPolicy.SetActive(!PolicyPage().empty());
    _btnSupport.SetActive(!region.SupportUrl.empty());
    _btnSurvey.SetActive(!region.SurveyUrl.empty());
}

// Shows on the Google button which external account is linked to the player's account. Hides the button if
// sign-in with Google isn't available.
void SettingUI::RefreshConnectButtons() const {
    const std::string& email = AuthManager::Instance().LinkedEmail();
    _txtConnectGoogleBtn.Set(
        email.empty() ? LocalizationManager::Get(LocalizationKey::SETTING_CONNECT_WITH_GOOGLE) : email);
    _btnConnectGoogle.SetInteractable(email.empty());
    _btnConnectGoogle.SetActive(GoogleAccounts->IsAvailable());
}

void SettingUI::OnClickUUID() {
    const std::string& id = UserDataManager::Instance().UserData.UserId;
    CopyToClipboard(id);
    Screens->Announce(Format(LocalizationManager::Get("copied_to_clipboard"), id));
}

// Asks the player for confirmation. If the account stays on this device after the sign-out, the question
// warns that the next player will continue with this account.
void SettingUI::OnClickSignOut() {
    const std::string& nickname = UserDataManager::Instance().UserData.Nickname;
    const std::string question = AuthManager::Instance().AccountStaysOnDevice()
                                     ? Format(LocalizationManager::Get("dialog_sign_out_stays"), nickname)
                                     : LocalizationManager::Get(LocalizationKey::DIALOG_SIGN_OUT);
    CommonDialogUI::Open(question, &SignOut);
}

void SettingUI::OnClickDeleteAccount() {
    CommonDialogUI::Open(
        LocalizationManager::Get(LocalizationKey::DIALOG_DELETE_ACCOUNT), [] { DeleteAccount(); });
}

}  // namespace Orvanta
