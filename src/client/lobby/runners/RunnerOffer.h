#pragma once

#include "account/UserData.h"
#include "data/heroes/HeroData.h"
#include "data/shop/ProductData.h"

namespace Orvanta {

// What a runner is to the player: owned, and how far he is from getting better, or not yet, and how far away he is.
struct RunnerOffer {
    explicit RunnerOffer(int heroId);

    const HeroData* Hero;
    int Level = 1;  // the first one also counts for those who aren't owned yet
    bool IsOwned = false;

    // --- of the player's own
    bool IsMaxLevel = false;
    int UpgradeCost = 0;  // super coins
    bool CanUpgrade() const { return IsOwned && Hero->Playable && !IsMaxLevel && Share >= 1; }

    // --- of the others
    const ProductData* Product = nullptr;  // that brings him; none if he isn't for sale
    int CardCount = 0;                     // of UnlockCardCost, which bring him too
    bool CanBuy() const;
    int ComesAtLevel = 0;                  // of the account, without being bought; 0 if he doesn't
    std::string ComesAtLevelText() const;  // empty then

    float Share = 0;               // 0 to 1: how much there is of what he, or his next level, takes
    std::string CostText() const;  // "170/500", "1,500" or that there is nothing more

    // The first of the player's own who can get better; none if nobody can.
    static const HeroData* FindUpgradable();
    // Whether one of all runners can be had or get better.
    static bool HasAny();
};

}  // namespace Orvanta
