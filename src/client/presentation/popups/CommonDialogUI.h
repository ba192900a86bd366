#pragma once

#include <functional>

#include "presentation/IBaseUI.h"

namespace Orvanta {

// Asks the player a yes-or-no question. Calls `onConfirm` or `onCancel` when the dialog has closed. Closing
// the dialog without an answer means no.
class CommonDialogUI final : public IBaseUI {
public:
    static void Open(
        std::string_view message, std::function<void()> onConfirm, std::function<void()> onCancel = {});
    static Task<bool> Ask(std::string_view message);
    static void Close();

private:
    bool IsCache() const override { return true; }
    bool IsOverlay() const override { return true; }
    void OnCreated() override;
    void OnClickConfirm();
    void OnClose() override;

    bool _isConfirmed = false;
    std::function<void()> _onConfirm, _onCancel;

    Text _messageTxt;
    Button _btnConfirm, _btnCancel;
    BIND(_messageTxt, _btnConfirm, _btnCancel)
};

}  // namespace Orvanta
