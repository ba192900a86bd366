#pragma once

#include <array>
#include <set>
#include <span>
#include <string>
#include <vector>

#include "agents/bots/BotGenerateData.h"
#include "data/bots/BotTierConfig.h"
#include "foundations/Singleton.h"
#include "match/players/Participant.h"

namespace Orvanta {

// Who a bot is and how it plays.
struct BotData {
    std::string UserId;  // "bot-Pro1-0"
    Orvanta::PlayerRef PlayerRef;
    std::string PlayerName;
    float Mmr = 0;
    bool Ranked = false;
    int HeroId = 0, SkinId = 0, HeroLevel = 1, MasteryLevel = 1;
    std::vector<DeckItemNetworkStruct> EquippedDeckItems;
    float Accuracy = 1;
    BotDifficultyType Difficulty = BotDifficultyType::All;
    float ButtonSkipChance = 0;
    std::map<StatType, float> OverrideStats;  // instead of those of the hero's level
};

// The players that bots are made for, on average.
struct PlayersOnAverage {
    float Mmr = 0, HeroLevel = 1, MasteryLevel = 1;
};

// Makes bots that suit the players of a match. No two of them share a hero or a name as long as there are others.
class BotDataGenerator final : public Singleton<BotDataGenerator> {
public:
    void Reset(std::set<int> heroesOfPeople = {});  // which bots leave to them

    // For each free seat, three at most. Players without a rating meet bots that suit what they have.
    std::vector<BotData> Get(bool ranked, const PlayersOnAverage& players, std::span<const PlayerRef> seats,
        bool difficultyAsNickname = false);
    std::vector<BotData> Get(TierType tier, PlayersOnAverage players, std::span<const PlayerRef> seats,
        bool difficultyAsNickname = false);
    std::vector<BotData> Get(const BotTierConfig& config, const PlayersOnAverage& players,
        std::span<const PlayerRef> seats, bool difficultyAsNickname = false);

    // The rivals of a new player's first race. They take the seats after the player's, bring the same, and run from the
    // next round on.
    std::vector<PlayerRef> MakeTutorialBot(std::span<const BotGenerateData> wanted);

private:
    BotData GetTutorialBot(const BotGenerateData& wanted, const Participant& player, PlayerRef seat);
    std::string GetNickname(const BotData& bot, bool difficultyAsNickname);

    std::vector<std::string> _nicknames;  // that are still free
    std::vector<int> _heroes;
    std::set<int> _heroesOfPeople;
};

}  // namespace Orvanta
