#include <nlohmann/json.hpp>

#include "data/heroes/HeroData.h"
#include "interfaces/Sounds.h"
#include "match/players/PlayerManager.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// The screen for the winner's close-up: shows the winner's name, and plays a fanfare instead of the music.
class InGameOutroUI final : public IBaseUI {
    void Show(const Json& record) override;

    Text _textUserName, _textCharacterName;
    BIND(_textUserName, _textCharacterName)
};
REGISTER_COMPONENT(InGameOutroUI)

// `record` contains the id of the winner: { "player": 2 }
void InGameOutroUI::Show(const Json& record) {
    const Participant* winner = PlayerManager::Get(PlayerRef::FromId(record.value("player", -1)));
    if (!winner) return;
    IBaseUI::Show(record);
    Sounds->StopAllMusic();
    Sounds->Play(SoundName::Victory, SameClipPlayType::Skip);
    Self().SetSetting("alone", PlayerManager::TotalPlayers().size() == 1);
    const std::string playerName = winner->PlayerName.Get();
    _textUserName.SetPlainText(playerName);
    const HeroData* hero = DataManager::GetHero(winner->HeroID);
    const std::string heroName = hero ? hero->FullName() : "";
    _textCharacterName.Set(heroName);
    _textCharacterName.SetActive(heroName != playerName);  // new players have the name of their hero
}

}  // namespace Orvanta
