#pragma once

#include "account/UserData.h"
#include "data/heroes/HeroData.h"
#include "data/shop/ProductData.h"

namespace Orvanta {

// What the player can do next with a runner, and what it costs: upgrade a runner that the player owns, or get
// one that the player doesn't own.
struct RunnerOffer {
    explicit RunnerOffer(int heroId);

    const HeroData* Hero;
    int Level = 1;  // 1 if the player doesn't own the runner yet
    bool IsOwned = false;

    // --- for runners that the player owns
    bool IsMaxLevel = false;
    int UpgradeCost = 0;  // in super coins
    bool CanUpgrade() const { return IsOwned && Hero->Playable && !IsMaxLevel && Progress >= 1; }

    // --- for runners that the player doesn't own
    const ProductData* Product = nullptr;  // sells the runner; null if the runner isn't for sale
    int CardCount = 0;  // the player's cards of the runner; Hero->UnlockCardCost of them unlock it
    bool CanBuy() const;
    // The account level that unlocks the runner without a purchase. 0 if there is none.
    int UnlockLevel = 0;
    std::string UnlockLevelText() const;  // empty if UnlockLevel is 0

    // The share of the cost that the player has, from 0 to 1: of the next level's cost if the player owns the
    // runner, else of the runner's.
    float Progress = 0;
    std::string CostText() const;  // "170/500", "1,500", or a text for the highest level

    // Returns the first of the player's runners that can be upgraded now. Null if there is none.
    static const HeroData* FindUpgradable();
    // Returns whether any runner can be bought or upgraded now.
    static bool HasAnyAvailable();
};

}  // namespace Orvanta
