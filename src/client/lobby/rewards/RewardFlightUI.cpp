#include "lobby/rewards/RewardFlightUI.h"

#include "interfaces/Sounds.h"
#include "lobby/LobbyUI.h"
#include "lobby/currency/CurrencyChangeBroadcaster.h"
#include "presentation/AtlasManager.h"
#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(RewardFlightUI)

void RewardFlightUI::Fly(const RewardSlotData& reward, const Widget& from) {
    const bool isReplaced = reward.ReplacementContentId != 0;
    const ContentDetailData& content =
        DataManager::ContentData[isReplaced ? reward.ReplacementContentId : reward.ContentId];
    if (const auto currency = CurrencyChangeBroadcaster::CurrencyOf(content.ContentType))
        CurrencyChangeBroadcaster::PlayAcquireEffect(
            *currency, isReplaced ? reward.ReplacementAmount : reward.Amount, from);

    const LobbyUI* lobby = UIManager::Instance().GetUI<LobbyUI>();
    const Widget target = lobby && lobby->Active() ? lobby->ButtonFor(content.ContentType) : Widget();
    if (!target) return;
    RewardFlightUI& flight =
        View::Create<RewardFlightUI>(&UIManager::Instance().GetUILayer(UILayerType::Popup).Object());
    const Widget self = flight.Self();
    const Vector2 start = self.ToLocal(from.Middle()), end = self.ToLocal(target.Middle());
    flight._icon.Set(AtlasManager::GetSprite(content.IconPath));
    self.SetSetting("fromX", start.x);
    self.SetSetting("fromY", -start.y);
    self.SetSetting("toX", end.x);
    self.SetSetting("toY", -end.y);
    self.When("Landed", [] { Sounds->Play(SoundName::Gain, SameClipPlayType::StopAndPlay); });
    self.When("Gone", [&flight] { flight.Object().Destroy(); });
    self.Play("Fly");
}

}  // namespace Orvanta
