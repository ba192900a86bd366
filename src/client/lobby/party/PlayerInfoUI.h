#pragma once

#include "online/GroupSessionInfo.h"
#include "screens/Screen.h"
#include "tasks/Task.h"

namespace Orvanta {

// The name of a member of the party, shown above their runner.
class PlayerInfoUI final : public View {
public:
    void SetPlayerInfo(const GroupParticipantInfo& player, const GroupSessionInfo& party);

private:
    void OnCreated() override;
    void OnClickKick();
    Task<> Kick() const;

    std::string _runnerTag;
    Text _txtPlayerName;
    Widget _layerHostSymbol, _layerPlayingYet;
    Button _btnKick;
    BIND(_txtPlayerName, _layerHostSymbol, _layerPlayingYet, _btnKick)
};

}  // namespace Orvanta
