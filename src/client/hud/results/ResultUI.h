#pragma once

#include "presentation/IBaseUI.h"

namespace Orvanta {

// The base of all screens that show the local player's result of a match.
class ResultUI : public IBaseUI {
public:
    // Leaves the session if there still is one, and opens the lobby.
    static void GoToLobby();

protected:
    static void PlayMusic();  // doesn't restart the music if it is already playing

    virtual void OnClickLobby() { GoToLobby(); }

private:
    bool HandleBackKey() final {
        OnClickLobby();
        return true;
    }
};

}  // namespace Orvanta
