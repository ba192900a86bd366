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

static Task<> SignInAndSync() {
    const Task<> signIn = AuthManager::Instance().AnonymousSignin();
    co_await signIn;
    const Task<> sync = FrontendServiceClient::Instance().Sync();
    co_await sync;
}

// Signs the player in if this device has an account. Otherwise, the player signs in at the title, after
// choosing a region.
PlayerAccount::PlayerAccount() {
    // If the game ended while a player was signing in at the title, another player may use the device now. So
    // the sign-in is undone, not continued.
    const bool wasSignInInterrupted = Preferences().Has(SigningIn);
    if (wasSignInInterrupted) AuthManager::Instance().SignOut();  // afterwards, IsSignedIn returns false
    if (IsSignedIn()) _signInAndSync = SignInAndSync();
    Account.Plug(*this);
    MapStore.Plug(_maps);
}

PlayerAccount::~PlayerAccount() {
    Account.Unplug();
    MapStore.Unplug();
}

// Signs the player in before a race. Waits only briefly, so that a slow or missing backend doesn't delay the
// race. If the sign-in takes longer, it continues during the race. If it fails, the next race tries again.
Task<> PlayerAccount::TrySignIn() {
    if (CanOnlySignInAtTitle()) co_return;  // the player has signed out, or has skipped the sign-in
    constexpr double timeout = 2;           // seconds; the loading screen stays open meanwhile
    const bool isInProgress = !_signInAndSync.Done();
    const bool isAttemptNeeded = !AuthManager::Instance().IsSignedIn() || _signInAndSync.Failed();
    if (!isInProgress && isAttemptNeeded) _signInAndSync = SignInAndSync();
    const Task<> signInOrTimeout = Within(timeout, _signInAndSync);
    try {
        co_await signInOrTimeout;
    } catch (const Cancelled&) {  // the player has signed out meanwhile, or the game ends
    } catch (const std::exception&) {
        LogCurrentException("Can't sign in or load the account before the race");
    }
}

// Returns whether this device has a cached copy of the player's account. This also works without a connection
// to the backend.
bool PlayerAccount::IsSignedIn() {
    return !CurrentUser().UserId.empty();
}

void PlayerAccount::DisableAutoSignIn() {
    if (Preferences().Has(AutoSignInDisabled)) return;
    Preferences().Set(AutoSignInDisabled, int32_t(Time().UtcNow().UnixSeconds()));
}

// After a sign-out, the next race must not sign the player in again. The title has usually disabled that
// already, but some command-line options start a race without the title.
static const PermanentListener<SignOutEvent> disableAutoSignIn(
    [](const SignOutEvent&) { PlayerAccount::DisableAutoSignIn(); });

bool PlayerAccount::CanOnlySignInAtTitle() {
    return Preferences().Has(AutoSignInDisabled) && CurrentUser().UserId.empty();
}

AccountProfile PlayerAccount::Profile() {
    const UserData& account = CurrentUser();
    AccountProfile profile{.Level = account.AccountLevel};
    if (AuthManager::Instance().IsSignedIn()) profile.Uid = AuthManager::Instance().Uid();
    profile.SpawnArgs = {.PlayerName = account.Nickname,
        .Mmr = account.Mmr,
        .Ranked = account.Ranked,
        .HeroID = account.SelectedHeroId,
        .SkinID = account.GetHeroEquippedSkin(account.SelectedHeroId),
        .HasBattlePass = IsPaid(account.BattlePass.Type)};
    if (const UserData::HeroData* hero = account.GetHeroData(account.SelectedHeroId)) {
        profile.SpawnArgs.HeroLevel = hero->Level;
        profile.SpawnArgs.MasteryLevel = hero->MasteryLevel;
        profile.SpawnArgs.MasteryExp = hero->MasteryExp;
    }
    for (const int itemId : account.EquippedDeckItemIds) {
        const auto item = std::ranges::find(account.OwnedDeckItems, itemId, &DeckItem::ItemId);
        if (item != account.OwnedDeckItems.end()) profile.Deck.push_back({itemId, item->Level});
    }
    for (const UserData::HeroData& hero : account.Heroes) {
        const bool isOwned = hero.Level > 0;
        if (isOwned)
            profile.Heroes.push_back({hero.HeroId, hero.Level, account.GetHeroEquippedSkin(hero.HeroId)});
    }
    return profile;
}

SpawnPermission PlayerAccount::ExpectedSpawnPermission(MatchType match) {
    const bool isPuzzleExpired =
        FrontendServiceClient::Instance().DailyPuzzleExpirationTime < Time().UtcNow();
    if (match == MatchType::DailyPuzzle && isPuzzleExpired) return SpawnPermission::PuzzleExpired;
    const bool lacksLife = IsLifeUsingMatch(match) && Lives(match) <= 0;
    return lacksLife ? SpawnPermission::NoLifeLeft : SpawnPermission::Granted;
}

int PlayerAccount::Lives(MatchType match) {
    return CurrentUser().Lives(match);
}

Task<SpawnPermission> PlayerAccount::RequestSpawnPermission(MatchType match, bool isFirstSpawn) {
    // Only the backend knows whether the first spawn of a run is free, so the player's lives aren't checked
    // for that spawn.
    if (!isFirstSpawn) {
        const SpawnPermission expectedResult = ExpectedSpawnPermission(match);
        if (expectedResult != SpawnPermission::Granted) co_return expectedResult;
    }
    if (isFirstSpawn && match == MatchType::Stage) {
        const std::string stageId(GameManager::Room().MapDocId);
        Analytics::LogEvent("ov_stage_first_spawn_" + Analytics::IdOf(stageId));
    }
    // Despite its name, this request is also for first spawns, and for other solo runs than puzzles.
    Frontend::PuzzleRespawnRequest request;
    request.set_matchtype(Format("{0}", match));
    request.set_firstspawn(isFirstSpawn);
    const auto call = FrontendServiceClient::Instance().Call(Calls::Puzzle::PuzzleRespawn, request);
    try {
        co_await call;
        co_return SpawnPermission::Granted;
    } catch (const std::exception& error) {
        const auto* rpcError = dynamic_cast<const RpcError*>(&error);
        // The backend rejects the call if no life is left. The game may still show a life that the player has
        // used in another window or on another device.
        const bool hasNoLife = rpcError && rpcError->Code == StatusCode::FailedPrecondition;
        if (hasNoLife) co_return SpawnPermission::NoLifeLeft;
        LogCurrentException("Can't use a life");
        co_return SpawnPermission::Failed;
    }
}

// Reports the run to the backend. Also stores the task of the report, so that WaitForLastReport can await it.
Task<> PlayerAccount::PostRecord(SoloRecord record) {
    *_livesWon = 0;
    *_lastReport = IsChallengeMatch(record.MatchType) ? ReportEndlessRun(std::move(record))
                                                      : ReportRun(std::move(record));
    return *_lastReport;
}

// Reports the run, and sets _livesWon. A run wins a life by clearing a map, so this function compares the
// number of cleared maps before and after the report. It doesn't compare the number of lives, because the
// backend may also refill lives in the meantime.
Task<> PlayerAccount::ReportEndlessRun(SoloRecord record) {
    const auto clearedMaps = [match = record.MatchType] {
        return CurrentUser().ChallengeOf(match).Data.ClearedMapCount;
    };
    const Task<> syncBefore = FrontendServiceClient::Instance().TrySync();
    co_await syncBefore;
    const int clearedMapsBefore = clearedMaps();
    const Task<> report = ReportRun(std::move(record));
    co_await report;
    const Task<> syncAfter = FrontendServiceClient::Instance().TrySync();
    co_await syncAfter;
    *_livesWon = clearedMaps() - clearedMapsBefore;
}

Task<> PlayerAccount::WaitForLastReport() {
    const auto isDone = [report = *_lastReport] { return report.Done(); };
    co_await Until(isDone);
}

Task<> PlayerAccount::ReportRun(SoloRecord record) {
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
    const auto call = FrontendServiceClient::Instance().Call(Calls::Map::PostSingleModeRecord, request);
    const Frontend::PostSingleModeRecordResponse response = co_await call;
    if (record.MatchType == MatchType::Stage)
        StageEntriesCache::Instance().UpdateStageMapEntry(response.map());
}

}  // namespace Orvanta
