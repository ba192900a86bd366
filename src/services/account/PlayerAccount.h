#pragma once

#include <string_view>

#include "account/BackendMapStore.h"
#include "account/UserDataManager.h"
#include "core/GameInstance.h"
#include "interfaces/Account.h"

namespace Orvanta {

// Gives matches access to the player's account and maps. If the backend can't be reached, matches use the
// account as the backend last sent it.
class PlayerAccount final : AccountInterface {
public:
    PlayerAccount();
    ~PlayerAccount() override;

    // While this preference is missing, the game signs in by itself even if the player is signed out, and
    // creates an account if necessary. The title sets the preference at the first start. A sign-out sets it
    // too, so that the next player decides at the title how to sign in.
    static constexpr std::string_view AutoSignInDisabled = "LaunchedOnce";
    static void DisableAutoSignIn();  // sets this preference
    // Returns true if the player has signed out, or has left the title without signing in. Races then don't
    // sign the player in automatically: the player must do that at the title.
    static bool CanOnlySignInAtTitle();
    // The preference that is set while a player signs in at the title with an external account. If the game
    // ends before the sign-in is finished, the next start signs the player out. Otherwise, the next player on
    // this device could get this account.
    static constexpr std::string_view SigningIn = "SigningIn";
    // Waits until PostRecord has reported the last solo run to the backend, or has failed. After a success,
    // the account contains the run's rewards.
    static Task<> WaitForLastReport();
    // Returns how many lives the last solo run has won. An endless run wins a life when it clears a map,
    // unless the player has already cleared the same map in another window of the game.
    static int LivesWon() { return *_livesWon; }

private:
    bool IsSignedIn() override;
    AccountProfile Profile() override;
    Task<> TrySignIn() override;
    Task<SpawnPermission> RequestSpawnPermission(MatchType match, bool isFirstSpawn) override;
    SpawnPermission ExpectedSpawnPermission(MatchType match) override;
    int Lives(MatchType match) override;
    Task<> PostRecord(SoloRecord record) override;

    static Task<> ReportRun(SoloRecord record);
    static Task<> ReportEndlessRun(SoloRecord record);

    Task<> _signInAndSync;  // the last attempt to sign in
    BackendMapStore _maps;
    static inline PerGameInstance<Task<>> _lastReport;
    static inline PerGameInstance<int> _livesWon;
};

}  // namespace Orvanta
