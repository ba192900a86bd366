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

// The identity and the abilities of a bot.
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
    std::map<StatType, float> OverrideStats;  // replace the stats of the hero's level
};

// The averages of the players for whom bots are generated.
struct PlayerAverages {
    float Mmr = 0, HeroLevel = 1, MasteryLevel = 1;
};

// Generates bots that suit the players of a match. If possible, all bots have different heroes and names.
class BotDataGenerator final : public Singleton<BotDataGenerator> {
public:
    // Prepares the generator for a new match. The bots then avoid the heroes of the players as far as
    // possible.
    void Reset(std::set<int> playerHeroes = {});

    // Generates a bot for each seat. The strength of the bots depends on the players' rating if `ranked` is
    // true, otherwise on the players' levels. Throws std::out_of_range if there are more than three seats.
    std::vector<BotData> Get(bool ranked, const PlayerAverages& averages, std::span<const PlayerRef> seats,
        bool difficultyAsNickname = false);
    // Generates a bot of this tier for each seat. If the tier is Novice, the bots have the tier Amateur1
    // instead. Throws std::out_of_range if there are more than three seats.
    std::vector<BotData> Get(TierType tier, PlayerAverages averages, std::span<const PlayerRef> seats,
        bool difficultyAsNickname = false);
    // Generates a bot for each seat, with the strength that `config` describes. Throws std::out_of_range if
    // there are more than three seats.
    std::vector<BotData> Get(const BotTierConfig& config, const PlayerAverages& averages,
        std::span<const PlayerRef> seats, bool difficultyAsNickname = false);

    // Adds the rivals to the tutorial race, with the same items as the player. Returns the rivals' seats,
    // which follow the player's seat. The rivals get runners when the next round begins.
    std::vector<PlayerRef> MakeTutorialBot(std::span<const BotGenerateData> rivals);

private:
    BotData GetTutorialBot(const BotGenerateData& rival, const Participant& player, PlayerRef seat);
    int ChooseHero();
    std::string GetNickname(const BotData& bot, bool difficultyAsNickname);

    std::vector<std::string> _availableNicknames;  // those that no bot has yet
    std::vector<int> _availableHeroes;             // the ids of the heroes that no bot has yet
    std::set<int> _playerHeroes;                   // the ids of the players' heroes
};

}  // namespace Orvanta
