#include "agents/bots/Bot.h"

#include "agents/bots/BotDataGenerator.h"
#include "core/Random.h"
#include "match/hud/HudEvents.h"
#include "simulation/deck/DeckManager.h"

namespace Orvanta {

REGISTER_COMPONENT(Bot)

void Bot::SetData(const BotData& data) {
    Uid = data.UserId;
    PlayerName = data.PlayerName;
    Mmr = data.Mmr;
    Ranked = data.Ranked;
    HeroID = data.HeroId;
    HeroLevel = data.HeroLevel;
    SkinID = data.SkinId;
    MasteryLevel = data.MasteryLevel;
    DeckItems.SetFirstEntries(data.EquippedDeckItems);
    Accuracy = data.Accuracy;
    Difficulty = data.Difficulty;
    ButtonSkipChance = data.ButtonSkipChance;
    OverrideStats = data.OverrideStats;
}

void Bot::Spawned() {
    Participant::Spawned();
    std::vector<DeckItemNetworkStruct> deck;
    for (const DeckItemNetworkStruct& item : DeckItems) deck.push_back(item);
    DeckManager::Instance().AddPlayerDeckItems(GetPlayerRef().Id(), deck);
    TobBarUIEvent::Trigger(TobBarUIEvent::E::UpdatePlayer);
}

// Shows a round-trip time like that of a real player, so that players can't recognise bots by it.
void Bot::Tick() {
    constexpr int minRtt = 82, maxRtt = 106;  // round-trip times in milliseconds
    if (HasStateAuthority()) Rtt = LocalRandom().Int(minRtt, maxRtt);
}

}  // namespace Orvanta
