#pragma once

#include "hosted/AccountProvider.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// From the start of the game to the lobby, or for a new player to the first stage: signs in, and asks the backend for all that
// is needed there. Only who has signed out is asked to press something.
class TitleUI final : public IBaseUI {
    void OnCreated() override;
    Task<> OnOpen() override;

    Task<> StartAsync();
    Task<> OnGoToLobby(const Pluggable<AccountProvider>* elsewhere = nullptr);  // who vouches for the player
    Task<bool> ReachServer();                                             // false if the player stays here
    Task<bool> OpenAccount(const Pluggable<AccountProvider>* elsewhere);  // so here
    void SetButtonStates(bool state) const;
    void SetProgress(std::string_view text, float fraction) const;

    bool _waits = false;       // for whoever plays next, since somebody has signed out
    float _firstSight = 1.5f;  // seconds, in which a new player reads the game's name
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
