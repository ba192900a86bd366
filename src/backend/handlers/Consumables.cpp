#include <algorithm>

#include "calls/Inventory.h"
#include "data/rewards/RewardData.h"
#include "rules/Rewards.h"
#include "server/CallHandler.h"

namespace Orvanta::Backend {
namespace {

Commons::ConsumableEntry& Held(Account& account, const std::string& id) {
    auto& inventory = *account.State.mutable_consumableinventory();
    const auto held = std::ranges::find(inventory, id, &Commons::ConsumableEntry::consumableid);
    if (held == inventory.end() || held->count() <= 0)
        throw Refusal(grpc::StatusCode::FAILED_PRECONDITION, "the player has none of these");
    return *held;
}

void EquipConsumable(
    Account& account, const Frontend::EquipConsumableRequest& request, Frontend::EquipConsumableResponse&) {
    const int id = std::stoi(Held(account, request.consumableid()).consumableid());
    auto& equipped = *account.State.mutable_equippedconsumableids();
    if (!std::ranges::count(equipped, id)) equipped.Add(id);
}
const CallHandler equipConsumable(Calls::Inventory::EquipConsumable, EquipConsumable);

void UseConsumable(
    Account& account, const Frontend::UseConsumableRequest& request, Frontend::UseConsumableResponse&) {
    Commons::ConsumableEntry& held = Held(account, request.consumableid());
    const int id = std::stoi(held.consumableid());
    const ConsumableData* known = DataManager::ConsumableData.Find(id);
    if (!known) throw Refusal(grpc::StatusCode::FAILED_PRECONDITION, "these do nothing any more");
    held.set_count(held.count() - 1);
    if (held.count() == 0) {
        auto& equipped = *account.State.mutable_equippedconsumableids();
        equipped.erase(std::remove(equipped.begin(), equipped.end(), id), equipped.end());
    }
    Granted granted;
    for (const std::string& reward : known->RewardIds) Grant(account.State, reward, granted);
}
const CallHandler useConsumable(Calls::Inventory::UseConsumable, UseConsumable);

}  // namespace
}  // namespace Orvanta::Backend
