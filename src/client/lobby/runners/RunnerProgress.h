#pragma once

#include "account/UserData.h"
#include "data/heroes/HeroData.h"
#include "data/shop/ProductData.h"

namespace Orvanta {

// How far the player has come with a runner, and what the next step costs. The next step is the runner's next
// level, or the runner itself if the player doesn't own this runner yet.
struct RunnerProgress {
    explicit RunnerProgress(int heroId);

    const HeroData* Hero;  // null if there is no runner with this id; then only this field can be used
    int Level = 1;         // 1 if the player doesn't own the runner yet
    bool IsOwned = false;

    // How much of the next step's cost the player already has, from 0 to 1.
    float AffordableFraction = 0;
    std::string CostText() const;  // "170/500", "1,500", or a text for the highest level

    // --- for runners that the player owns
    bool IsMaxLevel = false;
    int UpgradeCost = 0;  // in super coins
    bool CanUpgrade() const { return IsOwned && Hero->Playable && !IsMaxLevel && AffordableFraction >= 1; }

    // --- for runners that the player doesn't own
    const ProductData* Product = nullptr;  // sells the runner; null if the runner isn't for sale
    int CardCount = 0;  // the player's cards of the runner; Hero->UnlockCardCost of them unlock it
    bool CanBuy() const;
    // The account level that unlocks the runner without a purchase. 0 if there is none.
    int UnlockLevel = 0;
    std::string UnlockLevelText() const;  // empty if UnlockLevel is 0

    // Returns the first of the player's runners that can be upgraded now. Null if there is none.
    static const HeroData* FindUpgradable();
    // Returns whether the player can now buy or upgrade any runner.
    static bool CanBuyOrUpgradeAny();

private:
    void FindWaysToUnlock();
};

}  // namespace Orvanta
