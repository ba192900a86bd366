#include <nlohmann/json.hpp>

#include "data/heroes/HeroData.h"
#include "match/camera/CameraPOTGEvent.h"
#include "match/phases/GamePhaseChangedEvent.h"
#include "match/players/PlayerManager.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// Below the winner's close-up: who he is.
class InGameOutroUI final : public IBaseUI, Listeners<CameraPOTGEvent, GamePhaseChangedEvent> {
    void OnCreated() override { StartListening(); }
    void OnEvent(const CameraPOTGEvent& event) override;
    void OnEvent(const GamePhaseChangedEvent&) override { Hide(); }

    Text _textUserName, _textCharacterName;
    BIND(_textUserName, _textCharacterName)
};
REGISTER_COMPONENT(InGameOutroUI)

void InGameOutroUI::OnEvent(const CameraPOTGEvent& event) {
    const Participant* winner = PlayerManager::Get(event.WinnerAgent);
    if (event.EventType != CameraPOTGEvent::E::On || !winner) return;
    Show({});
    _textUserName.Set(winner->PlayerName.Get());
    if (const HeroData* hero = DataManager::GetHero(winner->HeroID)) _textCharacterName.Set(hero->FullName());
}

}  // namespace Orvanta
