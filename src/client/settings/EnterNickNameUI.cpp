/*
 * Takes a name from the player, checks it at each change and sends it to the backend. Submit locks
 * the controls, waits for the answer and closes the screen only if the name was accepted. The
 * callback given to Open is kept in the screen and run by OnClose, so it runs after a cancel as
 * well as after a new name.
 */
#include "settings/EnterNickNameUI.h"

#include "account/FrontendServiceClient.h"
#include "account/UserDataManager.h"
#include "calls/UserData.h"
#include "core/Random.h"
#include "core/Text.h"
#include "data/heroes/HeroData.h"
#include "data/localization/LocalizationManager.h"
#include "interfaces/PopupOnError.h"
#include "presentation/UIManager.h"
#include "presentation/popups/CommonLoadingUI.h"
#include "screens/NameLetters.h"
#include "tasks/Waits.h"

namespace Orvanta {

REGISTER_COMPONENT(EnterNickNameUI)

// Suggests a name, so that players without a keyboard needn't type one.
static std::string SuggestName() {
    const HeroData* runner = DataManager::GetHero(UserDataManager::Instance().UserData.SelectedHeroId);
    return Format("{0}{1}", runner ? runner->FullName() : "Runner", LocalRandom().Int(10, 100));
}

void EnterNickNameUI::Open(std::function<void()> onCloseCallback) {
    // If the screen can't be opened, the callback is dropped and never runs.
    if (EnterNickNameUI* screen = UIManager::Instance().OpenUI<EnterNickNameUI>())
        screen->_onCloseCallback = std::move(onCloseCallback);
}

void EnterNickNameUI::OnCreated() {
    _playerName.SetMaxLength(_maxNameLength);
    _playerName.Changed().Add(*this, &EnterNickNameUI::ChangedUserName);
    _buttonEnter.Clicked().Add(*this, &EnterNickNameUI::OnClickEnter);
    _buttonCancel.Clicked().Add(&EnterNickNameUI::OnClickCancel);
}

Task<> EnterNickNameUI::OnOpen() {
    const UserData& player = UserDataManager::Instance().UserData;
    // On the first launch there is no way out without a name: the escape key is locked and the
    // cancel button hidden. OnClose unlocks the key again.
    UIManager::Instance().IsEscapeLocked = player.IsFirstLaunch();
    _buttonCancel.SetActive(!player.IsFirstLaunch());
    _playerName.Set(player.IsFirstLaunch() ? SuggestName() : player.Nickname);
    SetEditable(/*isEditable=*/true);
    _playerName.Focus();
    return {};
}

void EnterNickNameUI::OnClose() {
    UIManager::Instance().IsEscapeLocked = false;
    const std::function<void()> callback = std::exchange(_onCloseCallback, {});  // may open this screen again
    if (callback) callback();
}

// Returns whether the name has a valid length, and no Korean consonant or vowel outside of a syllable.
bool EnterNickNameUI::IsValidName() const {
    const std::string name = _playerName.Get();
    const int length = int(CountCharacters(name));
    // Both limits are inclusive: with 2 and 12, names of 2 and of 12 characters pass, while 1 and
    // 13 are refused.
    return length >= _minNameLength && length <= _maxNameLength && !HasLoneKoreanLetter(name);
}

void EnterNickNameUI::ChangedUserName(const std::string& text) {
    _playerName.Set(OnlyNameLetters(text));  // removes characters that names can't have
    _buttonEnter.SetInteractable(IsValidName());
}

void EnterNickNameUI::OnClickCancel() {
    UIManager::Instance().CloseUI<EnterNickNameUI>();
}

void EnterNickNameUI::SetEditable(bool isEditable) const {
    _playerName.SetInteractable(isEditable);
    // Unlocking the screen isn't enough for this button, which must stay off while the name is
    // invalid.
    _buttonEnter.SetInteractable(isEditable && IsValidName());
    _buttonCancel.SetInteractable(isEditable);
}

Task<> EnterNickNameUI::Submit() {
    if (!IsValidName()) co_return;
    SetEditable(/*isEditable=*/false);
    CommonLoadingUI::Open();
    Frontend::UpdateNicknameRequest request;
    request.set_nickname(_playerName.Get());
    const auto call = FrontendServiceClient::Instance().Call(Calls::UserData::UpdateNickname, request);
    const Task<> callEnd = WithoutResult(call);
    // Called when the player closes the error message. `screen` is null if this screen was destroyed.
    const auto focusName = [screen = Ref(this)] {
        if (screen) screen->_playerName.Focus();
    };
    const Task<bool> update =
        Utils::PopupOnErrorAsync(callEnd, LocalizationManager::Get("nickname_refused"), focusName);
    const bool isAccepted = co_await update;
    // This comes before the check of the answer, so that after a refusal the player can correct
    // the name, which is still in the field.
    CommonLoadingUI::Close();
    SetEditable(/*isEditable=*/true);
    if (!isAccepted) co_return;
    // Takes the name that was sent, and stores it before the screen closes, so that the callback
    // in OnClose already finds it.
    UserDataManager::Instance().UserData.Nickname = request.nickname();
    UIManager::Instance().CloseUI<EnterNickNameUI>();
    FrontendServiceClient::Instance().Sync();
}

}  // namespace Orvanta
