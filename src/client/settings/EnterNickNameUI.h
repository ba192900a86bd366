#pragma once

#include <functional>

#include "presentation/IBaseUI.h"

namespace Orvanta {

// Lets the player enter the name that other players see. New players must choose a name. When a player
// changes the name later, the screen can be cancelled.
class EnterNickNameUI final : public IBaseUI {
public:
    static void Open(std::function<void()> onCloseCallback = {});

private:
    bool IsOverlay() const override { return true; }
    void OnCreated() override;
    Task<> OnOpen() override;
    void OnClose() override;

    bool IsValidName() const;
    void ChangedUserName(const std::string& text);
    void OnClickEnter() { Submit(); }
    static void OnClickCancel();
    Task<> Submit();
    void SetEditable(bool isEditable) const;  // switches all controls of the screen on or off

    int _minNameLength = 2, _maxNameLength = 12;
    TEMPLATE_FIELDS(_minNameLength, _maxNameLength)
    std::function<void()> _onCloseCallback;

    Input _playerName;
    Button _buttonEnter, _buttonCancel;
    BIND(_playerName, _buttonEnter, _buttonCancel)
};

}  // namespace Orvanta
