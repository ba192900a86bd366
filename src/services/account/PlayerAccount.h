#pragma once

#include <string_view>

#include "account/BackendMapStore.h"
#include "account/UserDataManager.h"
#include "core/GameInstance.h"
#include "interfaces/Account.h"

namespace Orvanta {

// What matches ask of the account. Without a backend the player races as it last knew them.
class PlayerAccount final : AccountInterface {
public:
    PlayerAccount();
    ~PlayerAccount() override;

    // Kept from the first look at the title on.
    static constexpr std::string_view LaunchedOnce = "LaunchedOnce";
    static bool RememberLaunch();  // whether it was the first
    // Then only the player signs in again, at the title.
    static bool HasSignedOut();
    // Set while a player signs in at the title with an external account. If the game ends meanwhile, the next
    // title signs that account out: its player may have left, and nothing would show that it is still open.
    static constexpr std::string_view SigningIn = "SigningIn";
    // Until the backend knows how the last run alone went, or can't be told: what it has brought is known then.
    static Task<> LastRecord();
    // By that run. An endless map brings a life only once, and another window of the game may have been faster.
    static int LivesWon() { return *_livesWon; }

private:
    bool IsSignedIn() override;
    AccountProfile Profile() override;
    Task<> Ready() override;
    Task<LifeAnswer> UseLife(MatchType match, bool isFirstTry) override;
    LifeAnswer HasLife(MatchType match) override;
    int Lives(MatchType match) override;
    Task<> PostRecord(SoloRecord record) override;

    static Task<> Post(SoloRecord record);
    static Task<> PostChallenge(SoloRecord record);

    Task<> _arrival;
    BackendMapStore _maps;
    static inline const PerGame<Task<>> _record;
    static inline const PerGame<int> _livesWon;
};

}  // namespace Orvanta
