#pragma once

#include "hosted/AccountProvider.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// The title screen. Leads to the lobby, or a new player to the first race: loads the server's content, signs
// in and loads the account. Waits until the player presses a button only if somebody has signed out before.
class TitleUI final : public IBaseUI {
    void OnCreated() override;
    Task<> OnOpen() override;

    Task<> StartAsync();
    // `provider` is the service whose account the player signs in with; null means this device's account.
    Task<> OnGoToLobby(const Pluggable<AccountProvider>* provider = nullptr);
    Task<bool> PrepareServer();                                          // false if the title stays open
    Task<bool> OpenAccount(const Pluggable<AccountProvider>* provider);  // false if the title stays open
    void SetButtonStates(bool state) const;
    void SetProgress(std::string_view text, float fraction) const;

    bool _waitsForPlayer = false;  // somebody has signed out, so the next player must press a button
    float _firstSight = 1.5f;      // seconds for which new players see the title
    TEMPLATE_FIELDS(_firstSight)

    Image _titlePicture;
    Slider _loadingProgressBar;
    Text _loadingTxt, _versionTxt;
    Widget _layerAnnounceNotUseData;
    Button _btnGoToLobby, _btnGoogleSignin, _btnAppleSignin;
    BIND(_titlePicture, _loadingProgressBar, _loadingTxt, _versionTxt, _layerAnnounceNotUseData,
        _btnGoToLobby, _btnGoogleSignin, _btnAppleSignin)
};

}  // namespace Orvanta
