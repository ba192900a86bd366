/*
 * Connects the controls of the settings screen with the player's saved options and account.
 * OnCreated attaches the handlers, which write a changed value straight into the options and save
 * them. OnEnabled goes the other way and sets the controls silently, then calls Refresh for the
 * account and region.
 */
#pragma once

#include <map>

#include "account/UserDataManager.h"
#include "events/EventBus.h"
#include "loop/DesktopEvents.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// The settings for sound, picture, controls and the player's account. Changes take effect immediately.
class SettingUI final : public IBaseUI, Listeners<UserDataSyncEvent, LanguageEvent> {
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override { StopListening(); }
    void OnClose() override;
    bool ShowTopFrameUI() const override { return false; }
    void OnEvent(const UserDataSyncEvent& /*account*/) override { Refresh(); }
    // Refresh looks up the localized texts again, such as the region's name.
    void OnEvent(const LanguageEvent& /*language*/) override { Refresh(); }
    void Refresh() override;

    void RefreshConnectButtons() const;

    void OnClickUUID();
    static void OnClickSignOut();
    static void OnClickDeleteAccount();

    Slider _sliderGlobalVolume, _sliderMusicVolume, _sliderSoundVolume;
    // OnEnabled uses operator[], which would insert a new toggle for a locale without an entry.
    std::map<LocaleType, Toggle> _tglLocale;
    std::map<ScreenMode, Toggle> _tglScreenMode;
    // While no quality is chosen, OnEnabled shows High with a graphics card, otherwise Low.
    std::map<GameQuality, Toggle> _tglGraphic;
    Widget _touchControls;
    Button _btnControls;
    Text _textNickname, _textUUID, _textRegion, _txtConnectGoogleBtn;
    Button _btnConnectGoogle;
    Button _btnRegions, _btnChangeNickname, _btnUUID, _btnSignOut, _btnDeleteAccount, _btnExitGame, _btnBack;
    Button _btnPolicy, _btnSupport, _btnSurvey;
    BIND(_sliderGlobalVolume, _sliderMusicVolume, _sliderSoundVolume, _tglLocale, _tglScreenMode, _tglGraphic,
        _touchControls, _btnControls, _textNickname, _textUUID, _textRegion, _txtConnectGoogleBtn,
        _btnConnectGoogle, _btnRegions, _btnChangeNickname, _btnUUID, _btnSignOut, _btnDeleteAccount,
        _btnExitGame, _btnBack, _btnPolicy, _btnSupport, _btnSurvey)
};

}  // namespace Orvanta
