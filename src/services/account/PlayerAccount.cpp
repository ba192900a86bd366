#include "account/PlayerAccount.h"

#include <utility>

#include "account/FrontendServiceClient.h"
#include "account/StageEntriesCache.h"
#include "calls/Puzzle.h"
#include "core/Clock.h"
#include "core/Log.h"
#include "hosted/Analytics.h"
#include "match/GameManager.h"
#include "storage/Preferences.h"

namespace Orvanta {

static const UserData& Known() {
    return UserDataManager::Instance().UserData;
}

static Task<> Arrive() {
    const Task<> signIn = AuthManager::Instance().AnonymousSignin();
    co_await signIn;
    const Task<> sync = FrontendServiceClient::Instance().Sync();
    co_await sync;
}

// Who is new or has signed out comes in by the title, which knows where.
PlayerAccount::PlayerAccount() {
    if (Preferences().Has(SigningIn)) AuthManager::Instance().SignOut();  // clears the cached account
    if (IsSignedIn()) _arrival = Arrive();
    Account.Plug(*this);
    MapStore.Plug(_maps);
}

PlayerAccount::~PlayerAccount() {
    Account.Unplug();
    MapStore.Unplug();
}

// Nobody waits long for a race because the backend is slow or gone. The next race tries again.
Task<> PlayerAccount::Ready() {
    constexpr double patience = 2;  // seconds, behind the loading screen
    if (HasSignedOut()) co_return;  // the player races without an account
    const bool isMissing = _arrival.Done() && !AuthManager::Instance().IsSignedIn();
    if (_arrival.Failed() || isMissing) _arrival = Arrive();
    const Task<> soon = Within(patience, _arrival);
    try {
        co_await soon;
    } catch (const Cancelled&) {  // the game ends
    } catch (const std::exception&) {
        LogCurrentException("The race begins without news from the backend");
    }
}

// Also when nobody can be asked about it.
bool PlayerAccount::IsSignedIn() {
    return !Known().UserId.empty();
}

bool PlayerAccount::RememberLaunch() {
    const bool isFirst = !Preferences().Has(LaunchedOnce);
    if (isFirst) Preferences().Set(LaunchedOnce, int32_t(Time().UtcNow().UnixSeconds()));
    return isFirst;
}

// Whoever has only come by options so far sees the title for the first time now, and it waits for them, too.
static const StandingListener<SignOutEvent> remember(
    [](const SignOutEvent&) { PlayerAccount::RememberLaunch(); });

bool PlayerAccount::HasSignedOut() {
    return Preferences().Has(LaunchedOnce) && Known().UserId.empty();
}

AccountProfile PlayerAccount::Profile() {
    const UserData& known = Known();
    AccountProfile profile{.Level = known.AccountLevel};
    if (AuthManager::Instance().IsSignedIn()) profile.Uid = AuthManager::Instance().Uid();
    profile.Runner = {.PlayerName = known.Nickname,
        .Mmr = known.Mmr,
        .Ranked = known.Ranked,
        .HeroID = known.SelectedHeroId,
        .SkinID = known.GetHeroEquippedSkin(known.SelectedHeroId),
        .HasBattlePass = IsPaid(known.BattlePass.Type)};
    if (const UserData::HeroData* runner = known.GetHeroData(known.SelectedHeroId)) {
        profile.Runner.HeroLevel = runner->Level;
        profile.Runner.MasteryLevel = runner->MasteryLevel;
        profile.Runner.MasteryExp = runner->MasteryExp;
    }
    for (const int id : known.EquippedDeckItemIds) {
        const auto item = std::ranges::find(known.OwnedDeckItems, id, &DeckItem::ItemId);
        if (item != known.OwnedDeckItems.end()) profile.Deck.push_back({id, item->Level});
    }
    for (const UserData::HeroData& runner : known.Heroes)
        if (runner.Level > 0)
            profile.Heroes.push_back({runner.HeroId, runner.Level, known.GetHeroEquippedSkin(runner.HeroId)});
    return profile;
}

LifeAnswer PlayerAccount::HasLife(MatchType match) {
    const bool isOld = FrontendServiceClient::Instance().DailyPuzzleExpirationTime < Time().UtcNow();
    if (match == MatchType::DailyPuzzle && isOld) return LifeAnswer::Expired;
    return IsLifeUsingMatch(match) && Lives(match) <= 0 ? LifeAnswer::NoneLeft : LifeAnswer::Granted;
}

int PlayerAccount::Lives(MatchType match) {
    return Known().Lives(match);
}

Task<LifeAnswer> PlayerAccount::UseLife(MatchType match, bool isFirstTry) {
    const LifeAnswer known = isFirstTry ? LifeAnswer::Granted : HasLife(match);
    if (known != LifeAnswer::Granted) co_return known;
    if (isFirstTry && match == MatchType::Stage)
        Analytics::LogEvent(
            "ov_stage_first_spawn_" + Analytics::IdOf(std::string(GameManager::Room().MapDocId)));
    Frontend::PuzzleRespawnRequest request;
    request.set_matchtype(Format("{0}", match));
    request.set_firstspawn(isFirstTry);
    const auto asked = FrontendServiceClient::Instance().Call(Calls::Puzzle::PuzzleRespawn, request);
    try {
        co_await asked;
        co_return LifeAnswer::Granted;
    } catch (const std::exception& error) {
        const auto* refusal = dynamic_cast<const RpcError*>(&error);
        const bool hasNone = refusal && refusal->Code == StatusCode::FailedPrecondition;
        if (hasNone) co_return LifeAnswer::NoneLeft;  // the last one was used in another window
        LogCurrentException("The backend grants no life");
        co_return LifeAnswer::Failed;
    }
}

Task<> PlayerAccount::PostRecord(SoloRecord record) {
    *_livesWon = 0;
    *_record =
        IsChallengeMatch(record.MatchType) ? PostChallenge(std::move(record)) : Post(std::move(record));
    return *_record;
}

// What the account has just before and just after it makes the difference.
Task<> PlayerAccount::PostChallenge(SoloRecord record) {
    const MatchType match = record.MatchType;
    const Task<> before = FrontendServiceClient::Instance().TrySync();
    co_await before;
    const int lives = Known().Lives(match);
    const Task<> posted = Post(std::move(record));
    co_await posted;
    const Task<> after = FrontendServiceClient::Instance().TrySync();
    co_await after;
    *_livesWon = Known().Lives(match) - lives;
}

Task<> PlayerAccount::LastRecord() {
    const auto isKept = [record = *_record] { return record.Done(); };
    co_await Until(isKept);
}

Task<> PlayerAccount::Post(SoloRecord record) {
    Frontend::PostSingleModeRecordRequest request;
    request.set_matchtype(Format("{0}", record.MatchType));
    request.set_docid(record.MapDocId);
    request.set_score(record.Score);
    request.set_supercoin(record.SuperCoin);
    request.set_heroid(std::to_string(record.HeroID));
    request.set_skinid(std::to_string(record.SkinID));
    *request.mutable_gameplaydata() = ToProto(record.PlayData);
    *request.mutable_matchstarttimestamp() = TimestampOf(record.Start);
    *request.mutable_matchendtimestamp() = TimestampOf(record.End);
    const auto asked = FrontendServiceClient::Instance().Call(Calls::Map::PostSingleModeRecord, request);
    const Frontend::PostSingleModeRecordResponse answer = co_await asked;
    if (record.MatchType == MatchType::Stage) StageEntriesCache::Instance().UpdateStageMapEntry(answer.map());
}

}  // namespace Orvanta
