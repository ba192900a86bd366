/*
 * Shows where a reward has gone, by up to two effects that don't exclude each other. A currency
 * gets the acquire effect of its counter, whether or not the lobby is open. If the lobby is active
 * and has a button for the content, a temporary view in the popup layer also flies there and
 * destroys itself at the end.
 */
#include "lobby/rewards/RewardFlightUI.h"

#include "interfaces/Sounds.h"
#include "lobby/LobbyUI.h"
#include "lobby/currency/CurrencyChangeBroadcaster.h"
#include "presentation/AtlasManager.h"
#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(RewardFlightUI)

void RewardFlightUI::Fly(const RewardSlotData& reward, const Widget& from) {
    // For a replaced reward, both effects use what the player really got, with its total amount:
    // 10 cards replaced at 5 each count as 50.
    const bool isReplaced = reward.ReplacementContentId != 0;
    const int contentId = isReplaced ? reward.ReplacementContentId : reward.ContentId;
    const int amount = isReplaced ? reward.ReplacementAmount : reward.Amount;
    const ContentDetailData& content = DataManager::ContentData[contentId];
    if (const auto currency = CurrencyChangeBroadcaster::CurrencyOf(content.ContentType))
        CurrencyChangeBroadcaster::PlayAcquireEffect(*currency, amount, from);  // icons fly to its counter

    const LobbyUI* lobby = UIManager::Instance().GetUI<LobbyUI>();
    if (!lobby || !lobby->Active()) return;
    const Widget button = lobby->ButtonLeadingTo(content.ContentType);  // null for rewards without a button
    if (button) FlyToButton(content, from, button);
}

void RewardFlightUI::FlyToButton(const ContentDetailData& content, const Widget& from, const Widget& button) {
    RewardFlightUI& flight =
        View::Create<RewardFlightUI>(&UIManager::Instance().GetUILayer(UILayerType::Popup).Object());
    const Widget flightWidget = flight.Self();
    // The two widgets can have different parents, so both points are converted to the flight's own
    // coordinates.
    const Vector2 start = flightWidget.ToLocal(from.Middle()), end = flightWidget.ToLocal(button.Middle());
    flight._icon.Set(AtlasManager::GetSprite(content.IconPath));
    flightWidget.SetSetting("fromX", start.x);
    flightWidget.SetSetting("fromY", -start.y);  // y points down in QML
    flightWidget.SetSetting("toX", end.x);
    flightWidget.SetSetting("toY", -end.y);
    flightWidget.When("Landed", [] { Sounds->Play(SoundName::Gain, SameClipPlayType::StopAndPlay); });
    flightWidget.When("Gone", [&flight] { flight.Object().Destroy(); });  // after the stars at the button
    flightWidget.Play("Fly");
}

}  // namespace Orvanta
