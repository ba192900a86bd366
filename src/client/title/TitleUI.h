#pragma once

#include "hosted/AccountProvider.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// The title screen. Loads the server's content, signs the player in and loads the account. Then opens the
// lobby or, for a new player, the first race. If a player has signed out before, first waits until the next
// player presses a button.
class TitleUI final : public IBaseUI {
    void OnCreated() override;
    Task<> OnOpen() override;

    Task<> StartAsync();
    // Signs the player in and leaves the title, usually for the lobby. Uses an account of `provider`, or the
    // device account if `provider` is null.
    Task<> OnGoToLobby(const Pluggable<AccountProvider>* provider = nullptr);
    Task<bool> ChooseRegionAndLoadContent();                             // false if the title stays open
    Task<bool> OpenAccount(const Pluggable<AccountProvider>* provider);  // false if the title stays open
    // Shows the buttons for signing in if `areVisible` is true, and the progress bar otherwise.
    void SetButtonStates(bool areVisible) const;
    void SetProgress(std::string_view text, float fraction) const;

    bool _waitsForButton = false;    // a player has signed out, so the next one must press a button
    float _firstLaunchDelay = 1.5f;  // seconds for which new players see the title
    TEMPLATE_FIELDS(_firstLaunchDelay)

    Image _titlePicture;
    Slider _loadingProgressBar;
    Text _loadingTxt, _versionTxt;
    Widget _layerAnnounceNotUseData;
    Button _btnGoToLobby, _btnGoogleSignin, _btnAppleSignin;
    BIND(_titlePicture, _loadingProgressBar, _loadingTxt, _versionTxt, _layerAnnounceNotUseData,
        _btnGoToLobby, _btnGoogleSignin, _btnAppleSignin)
};

}  // namespace Orvanta
