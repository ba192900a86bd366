#include "lobby/rankings/RankLeaderboardViewUI.h"

#include "account/FrontendServiceClient.h"
#include "calls/UserData.h"
#include "core/Log.h"
#include "core/Text.h"
#include "data/heroes/CharacterSkinData.h"
#include "data/heroes/HeroData.h"
#include "foundations/Numbers.h"
#include "foundations/Utils.h"
#include "presentation/RunnerPicture.h"

namespace Orvanta {

REGISTER_COMPONENT(RankLeaderboardViewUI)

namespace {

// Returns the name of the runner with whom the player has run the most matched races, which are the races
// that the backend has arranged. If there are several such runners, returns the last of them in the table
// Heroes. Empty if the player hasn't run any matched races.
std::string MostPlayedRunner(const commons::GamePlayData& statistics) {
    std::string mostPlayed;
    int highestCount = 0;
    for (const HeroData& hero : DataManager::AllHeroes()) {
        const int raceCount = GamePlayDataExtensions::GetValue(statistics, MissionType::MatchCount,
            {{MissionPropertyType::Hero, hero.ID},
                {MissionPropertyType::MatchType, int(MatchType::Matchmake)}});
        const bool isHighest = raceCount > 0 && raceCount >= highestCount;
        if (!isHighest) continue;
        highestCount = raceCount;
        mostPlayed = hero.FullName();
    }
    return mostPlayed;
}

}  // namespace

void RankLeaderboardViewUI::OnCreated() {
    _toggleShowModel.Changed().Add([this](bool show) { ToggleRunnerModel(show); });
}

// Switches between the runner's picture and the 3D model, which the player can turn.
void RankLeaderboardViewUI::ToggleRunnerModel(bool show) const {
    _runnerImage.SetActive(!show);
    _runnerModel->Self().SetActive(show);
    if (show) _runnerModel->ApplyModel(_runnerAsset);
}

void RankLeaderboardViewUI::OnEvent(const RankLeaderboardEvent& selected) {
    _profileRequest.Stop();
    _profileRequest = LoadProfile(selected.UserId);
}

void RankLeaderboardViewUI::Reset() {
    _profileRequest.Stop();
    Self().SetSetting("known", false);
    _toggleShowModel.SetOn(false);
}

Routine RankLeaderboardViewUI::LoadProfile(std::string userId) {
    Frontend::LookupUserRequest request;
    request.set_userid(userId);
    const auto lookUp = FrontendServiceClient::Instance().Call(Calls::UserData::LookupUser, request);
    try {
        Show(co_await lookUp);
    } catch (const RpcError&) {  // the view keeps the player who was shown before
        LogCurrentException("Can't load a player's profile for the leaderboard");
    }
}

void RankLeaderboardViewUI::Show(const frontend::LookupUserResponse& player) {
    _nickName.Set(Utils::RunnerTagToRichText(player.runnertag(), TagColor));
    _mmr.Set(Format("{0:N0}", UserData::MmrToTrophies(player.topmmr())));
    ShowRunner(player);
    ShowStatistics(player.lifetimeplaydata());
    ShowDeck(player);
    Self().SetSetting("known", true);
}

void RankLeaderboardViewUI::ShowRunner(const frontend::LookupUserResponse& player) {
    const int heroId = GetIntValue(player.hero().heroid());
    const CharacterSkinData* skin = DataManager::GetSkin(GetIntValue(player.hero().selectedskinid()), heroId);
    // If this version of the game doesn't know the player's skin, shows the runner's default skin.
    const HeroData* hero = DataManager::GetHero(heroId);
    if (!skin && hero) skin = DataManager::GetSkin(hero->DefaultSkin);
    _runnerImage.Set(RunnerPicturePath(skin));
    _runnerAsset = skin ? skin->LobbyAssetPath : "";
    ToggleRunnerModel(_toggleShowModel.IsOn());
}

void RankLeaderboardViewUI::ShowStatistics(const commons::GamePlayData& statistics) const {
    _winCount.Set(Format("{0:N0}", GamePlayDataExtensions::GetValue(statistics, MissionType::GameWin)));
    _matchCount.Set(Format("{0:N0}", GamePlayDataExtensions::GetValue(statistics, MissionType::MatchCount)));
    const std::string favouriteRunner = MostPlayedRunner(statistics);
    _mostPlayed.Set(favouriteRunner.empty() ? "-" : favouriteRunner);
}

void RankLeaderboardViewUI::ShowDeck(const frontend::LookupUserResponse& player) const {
    for (size_t i = 0; i < _deckSlots.size(); ++i) {
        DeckItemNetworkStruct item;  // stays empty if the deck has fewer items
        if (int(i) < player.deckitems_size()) {
            item.ItemId = player.deckitems(int(i)).deckitemid();
            item.Level = player.deckitems(int(i)).level();
        }
        _deckSlots[i]->Refresh(item);
    }
}

}  // namespace Orvanta
