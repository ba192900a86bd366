#pragma once

#include <vector>

#include "presentation/IBaseUI.h"
#include "tasks/TaskSource.h"

namespace Orvanta {

// Whoever plays on a server of ours has agreed to its terms, once until signing out. A record of that is kept with
// the players' maps, where there is a store for them. Who plays without a server isn't asked.
class AgreementUI final : public IBaseUI {
public:
    // Whether the player has, now or before.
    static Task<bool> GetAgreement();

private:
    bool IsOverlay() const override { return true; }
    void OnCreated() override;
    Task<> OnOpen() override;
    void OnToggleStateChanged(bool /*on*/);
    void OnClose() override { _answer.Set(false); }  // unless there is one
    void OnClickClose() { OnClickCloseAsync(); }
    Task<> OnClickCloseAsync();
    static Task<> UploadAgreement();

    TaskSource<bool> _answer;

    std::vector<Toggle> _preconditions;
    Button _btnTerms, _btnPolicy, _btnAgree;
    BIND(_preconditions, _btnTerms, _btnPolicy, _btnAgree)
};

}  // namespace Orvanta
