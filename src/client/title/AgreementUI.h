#pragma once

#include <vector>

#include "presentation/IBaseUI.h"
#include "tasks/TaskSource.h"

namespace Orvanta {

// Asks the player to agree to the terms of the region, if the region has any. The agreement is valid until
// the player signs out. A record of the agreement is uploaded to the map store, if there is one.
class AgreementUI final : public IBaseUI {
public:
    // Returns true if the player agrees or has agreed before, and also if there are no terms.
    static Task<bool> GetAgreement();

private:
    bool IsOverlay() const override { return true; }
    void OnCreated() override;
    Task<> OnOpen() override;
    void OnToggleStateChanged(bool /*isOn*/);
    void OnClose() override { _answer.Complete(false); }  // has no effect if the task is completed already
    void OnClickClose() { OnClickCloseAsync(); }
    Task<> OnClickCloseAsync();
    static Task<> UploadAgreement();

    TaskSource<bool> _answer;

    std::vector<Toggle> _preconditions;  // the player must switch all of them on to agree
    Button _btnTerms, _btnPolicy, _btnAgree;
    BIND(_preconditions, _btnTerms, _btnPolicy, _btnAgree)
};

}  // namespace Orvanta
