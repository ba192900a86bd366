#pragma once

#include "presentation/IBaseUI.h"

namespace Orvanta {

// What a match ends with, for whoever sits here.
class ResultUI : public IBaseUI {
public:
    // Out of the session, if there still is one, and on.
    static void GoToLobby();

protected:
    static void PlayMusic();  // once, however many results follow each other

    virtual void OnClickLobby() { GoToLobby(); }

private:
    bool LeadsBack() final {
        OnClickLobby();
        return true;
    }
};

}  // namespace Orvanta
