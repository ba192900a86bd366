#include "agents/bots/BotDataGenerator.h"

#include <algorithm>
#include <cmath>

#include "core/Random.h"
#include "core/Text.h"
#include "data/heroes/CharacterSkinData.h"
#include "data/heroes/HeroData.h"
#include "data/items/ItemData.h"
#include "match/launch/GameLauncher.h"
#include "match/players/PlayerManager.h"
#include "network/NetworkRunner.h"

namespace Orvanta {

namespace {

// How much the average rating of the bots can differ from that of the players.
constexpr float MaxDifferenceOfAverageMmr = 7;
// How much the rating of a bot can differ from the average of the bots. This value is multiplied by the
// MmrModifier of the tier.
constexpr float MaxDifferenceOfMmr = 3.15f;
constexpr int BannedItemId = 20024;  // an item that no bot has in its deck

// Removes a random element from the list, and returns it.
template <class T>
T PopRandom(std::vector<T>& list) {
    const T& picked = RulesRandom().Pick(list);
    const auto index = &picked - list.data();
    const T copy = picked;
    list.erase(list.begin() + index);
    return copy;
}

// Returns the playable heroes, or all heroes if none is playable.
std::vector<int> AllowedHeroIds() {
    std::vector<int> all, playable;
    for (const HeroData& hero : DataManager::AllHeroes()) {
        all.push_back(hero.ID);
        if (hero.Playable) playable.push_back(hero.ID);
    }
    return playable.empty() ? all : playable;
}

// Returns the hero's skins that bots can wear.
std::vector<const CharacterSkinData*> SkinsFor(int heroId) {
    std::vector<const CharacterSkinData*> skins;
    for (const auto& [id, skin] : DataManager::CharacterSkinData[heroId])
        if (skin.BotAvailable) skins.push_back(&skin);
    return skins;
}

int RandomSkinFor(int heroId) {
    const auto skins = SkinsFor(heroId);
    return skins.empty() ? 0 : RulesRandom().Pick(skins)->ID;
}

// Returns the hero's rarest skin that bots can wear. The rivals in the tutorial race wear it, so that new
// players see what they can get.
int RarestSkinFor(int heroId) {
    const auto skins = SkinsFor(heroId);
    if (skins.empty()) return 0;
    const CharacterSkinData* rarest = *std::ranges::max_element(skins, {}, &CharacterSkinData::RarityType);
    return rarest->ID;
}

// Returns a deck of different items, over which the upgrades are distributed as evenly as possible.
std::vector<DeckItemNetworkStruct> MakeDeck(int upgrades) {
    std::vector<int> availableItemIds;
    for (const auto& [id, item] : DataManager::Items)
        if (id != BannedItemId) availableItemIds.push_back(id);
    std::vector<DeckItemNetworkStruct> deck;
    while (!availableItemIds.empty() && deck.size() < Participant::DeckSize)
        deck.push_back({.ItemId = PopRandom(availableItemIds),
            .Equipped = true,
            .Count = 1,
            .Level = 1 + upgrades / Participant::DeckSize,
            .PresetNumber = 1});

    // The remaining upgrades are fewer than the items, so random items get them.
    const int remainingUpgrades = upgrades % Participant::DeckSize;
    std::vector<size_t> candidateSlots;
    for (size_t slot = 0; slot < deck.size(); ++slot) candidateSlots.push_back(slot);
    for (int i = 0; i < remainingUpgrades && !candidateSlots.empty(); ++i)
        deck[PopRandom(candidateSlots)].Level += 1;
    return deck;
}

// If the strength of the bots depends on the players' level, level 2 counts as this rating, level 3 as twice
// this rating, and so on. So players at level 2 get bots of the tier SemiPro1, and players at level 20 bots
// of the tier LyrithDasher.
constexpr float MmrPerLevel = 4.9f;

// Returns the strength of bots for these players. If `ranked` is true, it depends on the players' rating.
// Otherwise, it depends on the average level of their runners or their average mastery level, whichever is
// higher.
const BotTierConfig& GetConfig(bool ranked, const PlayerAverages& averages) {
    const float level = std::max(averages.HeroLevel, averages.MasteryLevel);
    if (!ranked && level < 2) return DataManager::BotTiers[TierType::Novice];
    const float mmr = ranked ? averages.Mmr : (level - 1) * MmrPerLevel;
    for (const auto& [tier, config] : DataManager::BotTiers)
        if (tier != TierType::Novice && config.MmrMin <= mmr && mmr < config.MmrMax) return config;
    throw std::invalid_argument(Format("Could not find TierConfig for mmr: {0}", mmr));
}

}  // namespace

void BotDataGenerator::Reset(std::set<int> playerHeroes) {
    _playerHeroes = std::move(playerHeroes);
    _availableNicknames.clear();
    _availableHeroes.clear();
}

std::vector<BotData> BotDataGenerator::Get(bool ranked, const PlayerAverages& averages,
    std::span<const PlayerRef> seats, bool difficultyAsNickname) {
    std::vector<BotData> bots = Get(GetConfig(ranked, averages), averages, seats, difficultyAsNickname);
    for (BotData& bot : bots) bot.Ranked = ranked;
    return bots;
}

std::vector<BotData> BotDataGenerator::Get(
    TierType tier, PlayerAverages averages, std::span<const PlayerRef> seats, bool difficultyAsNickname) {
    const BotTierConfig* config = DataManager::BotTiers.Find(tier);
    if (!config) throw std::invalid_argument(Format("Config for tier type {0} was not found", tier));
    // Set a rating that selects this tier: its MmrMin. For Novice and Amateur1, MmrMin is the lowest float,
    // so use a rating just below the MmrMax of Amateur1.
    const float mmrOfAmateur1 = DataManager::BotTiers[TierType::Amateur1].MmrMax - 1;
    averages.Mmr = std::max(config->MmrMin, mmrOfAmateur1);
    constexpr bool ranked = true;  // selects the tier by the rating
    return Get(ranked, averages, seats, difficultyAsNickname);
}

std::vector<BotData> BotDataGenerator::Get(const BotTierConfig& config, const PlayerAverages& averages,
    std::span<const PlayerRef> seats, bool difficultyAsNickname) {
    constexpr float minAccuracy = 0.7f, maxAccuracy = 1;
    constexpr int maxMasteryLevel = 20;
    Random& random = RulesRandom();
    const float averageMmrOfBots =
        averages.Mmr + random.Float(-MaxDifferenceOfAverageMmr, MaxDifferenceOfAverageMmr);
    std::vector<BotData> bots;
    for (const PlayerRef seat : seats) {
        const size_t botIndex = bots.size();
        BotData& bot = bots.emplace_back();
        bot.UserId = Format("bot-{0}-{1}", config.Tier, botIndex);
        bot.PlayerRef = seat;
        const float differenceFromAverage =
            config.MmrModifier * random.Float(-MaxDifferenceOfMmr, MaxDifferenceOfMmr);
        bot.Mmr = averageMmrOfBots + differenceFromAverage;
        bot.Ranked = config.Tier != TierType::Novice;
        bot.HeroId = ChooseHero();
        bot.SkinId = RandomSkinFor(bot.HeroId);
        const float levelFactor = random.Float(config.RunnerLevelModifierMin, config.RunnerLevelModifierMax);
        bot.HeroLevel =
            std::clamp(int(levelFactor * averages.HeroLevel), config.RunnerLevelMin, config.RunnerLevelMax);
        bot.MasteryLevel = std::clamp(int(std::lround(averages.MasteryLevel)), 1, maxMasteryLevel);
        const int upgrades = random.Int(config.PowerUpUpgradesMin, config.PowerUpUpgradesMax);
        bot.EquippedDeckItems = MakeDeck(upgrades);
        bot.Accuracy = random.Float(minAccuracy, maxAccuracy);
        // These lists have three values, one for each bot.
        bot.Difficulty = config.Difficulties.at(botIndex);
        bot.ButtonSkipChance = config.ButtonSkipChances.at(botIndex);
        bot.PlayerName = GetNickname(bot, difficultyAsNickname);
    }
    return bots;
}

// Returns the id of a hero that, if possible, neither a player nor another bot has.
int BotDataGenerator::ChooseHero() {
    if (_availableHeroes.empty()) _availableHeroes = AllowedHeroIds();
    const auto hasPlayer = [this](int heroId) { return _playerHeroes.contains(heroId); };
    if (!std::ranges::all_of(_availableHeroes, hasPlayer)) std::erase_if(_availableHeroes, hasPlayer);
    return PopRandom(_availableHeroes);
}

std::vector<PlayerRef> BotDataGenerator::MakeTutorialBot(std::span<const BotGenerateData> rivals) {
    std::vector<PlayerRef> seats;
    const NetworkRunner* session = NetworkRunner::Current();
    const Participant* player = PlayerManager::Local();
    if (!session || !session->IsServer() || !player) return seats;
    int seatId = player->GetPlayerRef().Id();
    for (const BotGenerateData& rival : rivals) {
        ++seatId;  // the seats after the player's
        const PlayerRef seat = PlayerRef::FromId(seatId);
        seats.push_back(seat);
        GameLauncher::Instance().SpawnBot(GetTutorialBot(rival, *player, seat));
    }
    return seats;
}

BotData BotDataGenerator::GetTutorialBot(
    const BotGenerateData& rival, const Participant& player, PlayerRef seat) {
    BotData bot{.PlayerRef = seat,
        .HeroId = rival.HeroID,
        .SkinId = RarestSkinFor(rival.HeroID),
        .HeroLevel = rival.HeroLevel,
        .Accuracy = float(RulesRandom().Int(7, 10)) * 0.1f,  // 0.7, 0.8 or 0.9
        .Difficulty = BotDifficultyType::Easy,
        .OverrideStats = rival.OverrideStats};
    for (const DeckItemNetworkStruct& item : player.DeckItems) bot.EquippedDeckItems.push_back(item);
    bot.UserId = Format("bot-{0}-{1:F1}", bot.Difficulty, bot.Accuracy);
    constexpr bool difficultyAsNickname = false;
    bot.PlayerName = rival.OverrideName.empty() ? GetNickname(bot, difficultyAsNickname) : rival.OverrideName;
    return bot;
}

// Returns a random name. If `difficultyAsNickname` is true, returns the difficulty of the bot instead, and
// whether it jumps well (T or F), such as "Eas_F".
std::string BotDataGenerator::GetNickname(const BotData& bot, bool difficultyAsNickname) {
    if (difficultyAsNickname) {
        const bool jumpsWell = bot.ButtonSkipChance < 0.001f;
        return std::string(EnumName(bot.Difficulty).substr(0, 3)) + (jumpsWell ? "_T" : "_F");
    }
    if (_availableNicknames.empty())
        for (const BotNickname& nickname : *DataManager::BotNicknames)
            _availableNicknames.push_back(nickname.Name);
    return PopRandom(_availableNicknames);
}

}  // namespace Orvanta
