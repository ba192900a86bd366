#include <nlohmann/json.hpp>

#include "core/Log.h"
#include "core/Text.h"
#include "data/heroes/CharacterSkinData.h"
#include "match/players/PlayerManager.h"
#include "presentation/IBaseUI.h"
#include "presentation/RunnerPicture.h"
#include "tasks/Routine.h"
#include "tasks/Waits.h"

namespace Orvanta {

// Shows the winner of a round before the next round begins.
class InGameRoundResultUI final : public IBaseUI {
    void Show(const Json& record) override;  // { "player": 2, "seconds": 2 }
    void OnDisabled() override { StopRoutines(*this); }
    Routine HideAfter(double seconds);

    Image _winnerPictureImg;
    Text _winnerName;
    BIND(_winnerPictureImg, _winnerName)
};
REGISTER_COMPONENT(InGameRoundResultUI)

void InGameRoundResultUI::Show(const Json& record) {
    const Participant* winner = PlayerManager::Get(PlayerRef::FromId(record.value("player", -1)));
    if (!winner) return;
    StopRoutines(*this);  // the last call may still wait to hide the screen
    IBaseUI::Show(record);
    _winnerName.SetPlainText(winner->PlayerName.Get());
    if (const CharacterSkinData* skin = DataManager::GetSkin(winner->SkinID, winner->HeroID))
        _winnerPictureImg.Set(RunnerPicturePath(skin));
    else  // the hero has no such skin; the hero itself may exist, in spite of this message
        ConsoleLog(LogLevel::Error, Format("HeroData is Null | HeroId: {0} | SkinId: {1}",
                                        winner->HeroID.Get(), winner->SkinID.Get()));
    HideAfter(record.value("seconds", 0.));
}

Routine InGameRoundResultUI::HideAfter(double seconds) {
    co_await Delay(seconds);
    Hide();
}

}  // namespace Orvanta
