/*
 * Reads and writes the solo run counters in a player's UserState, and tracks whether the next try
 * is free. Counters are found by name through protobuf reflection, while free tries depend on
 * entries in the map `claimabletasks`.
 */
#include "rules/maps/SoloCounts.h"

#include "core/Text.h"
#include "data/progression/FreeTry.h"
#include "rules/ClaimStates.h"
#include "rules/SaturatingAdd.h"

namespace Orvanta::Backend {

namespace {

const google::protobuf::FieldDescriptor* FieldOf(MatchType type, SoloCounter counter) {
    const std::string typeName(EnumName(type));
    // Only the first letter becomes lower case: Stage and AttemptCount give `stageAttemptCount`. A
    // renamed enum value or field is therefore noticed only at run time, when the lookup throws.
    const std::string name = Format("{0}{1}{2}", Lower(typeName.substr(0, 1)), typeName.substr(1), counter);
    const auto* field = commons::UserState::descriptor()->FindFieldByName(name);
    if (!field) throw std::logic_error(Format("UserState has no field {0}", name));
    return field;
}

}  // namespace

int CountOf(const commons::UserState& state, MatchType type, SoloCounter counter) {
    return state.GetReflection()->GetInt32(state, FieldOf(type, counter));
}
void SetCount(commons::UserState& state, MatchType type, SoloCounter counter, int count) {
    state.GetReflection()->SetInt32(&state, FieldOf(type, counter), count);
}
void IncrementCount(commons::UserState& state, MatchType type, SoloCounter counter) {
    SetCount(state, type, counter, SaturatingAdd(CountOf(state, type, counter), 1));
}

// A missing entry means that the try is free, so a state without entries starts with free tries.
bool HasFreeTry(const commons::UserState& state, MatchType type) {
    return !state.claimabletasks().contains(GetFreeTryTaskId(type));
}
void GiveFreeTry(commons::UserState& state, MatchType type) {
    state.mutable_claimabletasks()->erase(GetFreeTryTaskId(type));
}
void UseUpFreeTry(commons::UserState& state, MatchType type) {
    (*state.mutable_claimabletasks())[GetFreeTryTaskId(type)] = AlreadyClaimed;
}

}  // namespace Orvanta::Backend
