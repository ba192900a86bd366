/*
 * Equips consumables and uses them up. Both handlers get the entry from FindConsumable, which
 * refuses the call if none is left. The inventory stores ids as text, but the equipped list stores
 * them as numbers, hence the conversions.
 */
#include <algorithm>

#include "calls/Inventory.h"
#include "data/rewards/RewardData.h"
#include "rules/Rewards.h"
#include "server/CallHandler.h"

namespace Orvanta::Backend {
namespace {

// Returns a reference into the account's state, so callers change the inventory through it. An
// entry can stay there with a count of 0 after the last use, and counts as missing.
Commons::ConsumableEntry& FindConsumable(Account& account, const std::string& id) {
    auto& inventory = *account.State.mutable_consumableinventory();
    const auto consumable = std::ranges::find(inventory, id, &Commons::ConsumableEntry::consumableid);
    if (consumable == inventory.end() || consumable->count() <= 0)
        throw Refusal(grpc::StatusCode::FAILED_PRECONDITION, "the player has no such consumable");
    return *consumable;
}

void EquipConsumable(
    Account& account, const Frontend::EquipConsumableRequest& request, Frontend::EquipConsumableResponse&) {
    const int id = std::stoi(FindConsumable(account, request.consumableid()).consumableid());
    auto& equipped = *account.State.mutable_equippedconsumableids();
    // Equipping the same consumable again changes nothing.
    if (!std::ranges::count(equipped, id)) equipped.Add(id);
}
const CallHandler equipConsumable(Calls::Inventory::EquipConsumable, EquipConsumable);

void UseConsumable(
    Account& account, const Frontend::UseConsumableRequest& request, Frontend::UseConsumableResponse&) {
    Commons::ConsumableEntry& consumable = FindConsumable(account, request.consumableid());
    const int id = std::stoi(consumable.consumableid());
    const ConsumableData* row = DataManager::ConsumableData.Find(id);
    // Checked before the count drops, so a refused call costs the player nothing.
    if (!row) throw Refusal(grpc::StatusCode::FAILED_PRECONDITION, "this consumable no longer exists");
    consumable.set_count(consumable.count() - 1);
    // The last one is gone, so it can't stay equipped.
    if (consumable.count() == 0) {
        auto& equipped = *account.State.mutable_equippedconsumableids();
        equipped.erase(std::remove(equipped.begin(), equipped.end(), id), equipped.end());
    }
    for (const std::string& rewardId : row->RewardIds) Grant(account.State, rewardId);
}
const CallHandler useConsumable(Calls::Inventory::UseConsumable, UseConsumable);

}  // namespace
}  // namespace Orvanta::Backend
