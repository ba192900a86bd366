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
    const int contentId = isReplaced ? reward.ReplacementContentId : reward.ContentId;
    const int amount = isReplaced ? reward.ReplacementAmount : reward.Amount;
    const ContentDetailData& content = DataManager::ContentData[contentId];
    if (const auto currency = CurrencyChangeBroadcaster::CurrencyOf(content.ContentType))
        CurrencyChangeBroadcaster::PlayAcquireEffect(*currency, amount, from);

    const LobbyUI* lobby = UIManager::Instance().GetUI<LobbyUI>();
    if (!lobby || !lobby->Active()) return;
    const Widget button = lobby->ButtonLeadingTo(content.ContentType);  // null for rewards without a button
    if (button) FlyToButton(content, from, button);
}

void RewardFlightUI::FlyToButton(const ContentDetailData& content, const Widget& from, const Widget& button) {
    RewardFlightUI& flight =
        View::Create<RewardFlightUI>(&UIManager::Instance().GetUILayer(UILayerType::Popup).Object());
    const Widget self = flight.Self();
    const Vector2 start = self.ToLocal(from.Middle()), end = self.ToLocal(button.Middle());
    flight._icon.Set(AtlasManager::GetSprite(content.IconPath));
    self.SetSetting("fromX", start.x);
    self.SetSetting("fromY", -start.y);  // y points down in QML
    self.SetSetting("toX", end.x);
    self.SetSetting("toY", -end.y);
    self.When("Landed", [] { Sounds->Play(SoundName::Gain, SameClipPlayType::StopAndPlay); });
    self.When("Gone", [&flight] { flight.Object().Destroy(); });
    self.Play("Fly");
}

}  // namespace Orvanta
