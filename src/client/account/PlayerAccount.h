#pragma once

#include "ports/Account.h"

namespace Orvanta {

// What matches ask of the account. Without a backend the player races as it last knew him.
class PlayerAccount final : AccountPort {
public:
    PlayerAccount();
    ~PlayerAccount() override;

private:
    bool IsSignedIn() override;
    AccountProfile Profile() override;
    Task<> Ready() override;
    Task<LifeAnswer> UseLife(MatchType match, bool isFirstTry) override;
    LifeAnswer HasLife(MatchType match) override;
    int Lives(MatchType match) override;
    Task<> PostRecord(SoloRecord record) override;

    Task<> _arrival;
};

}  // namespace Orvanta
