#pragma once

#include <functional>

#include "presentation/IBaseUI.h"

namespace Orvanta {

// The name by which others see the player. Who is new can't leave without it; who comes from the settings can.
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
    void LetEdit(bool may) const;

    int _minNameLength = 2, _maxNameLength = 12;
    TEMPLATE_FIELDS(_minNameLength, _maxNameLength)
    std::function<void()> _onCloseCallback;

    Input _playerName;
    Button _buttonEnter, _buttonCancel;
    BIND(_playerName, _buttonEnter, _buttonCancel)
};

}  // namespace Orvanta
