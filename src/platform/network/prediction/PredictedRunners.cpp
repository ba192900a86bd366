/*
 * Keeps a Prediction for each added runner and passes the events of the session on to it.
 * EndTick() records the finished tick, and Correct() compares the authority's newest state with
 * the record of its tick, which can make later ticks run again.
 */
#include "network/prediction/PredictedRunners.h"

#include "network/NetworkObject.h"
#include "network/session/ReceivedStates.h"
#include "objects/GameObject.h"

namespace Orvanta {

void PredictedRunners::Add(NetworkObject& object, SessionClock& clock, ReceivedStates& states) {
    auto* step = object.Object().GetInChildren<AnyMovementStep>(Inactive::Include);
    if (!step || !object.IsPredicted()) return;
    // The movement step keeps a raw pointer to its Prediction, so the object must stay at its
    // address when the vector grows.
    Prediction& prediction = *_predictions.emplace_back(std::make_unique<Prediction>(object, *step, clock));
    // There is no record yet, so this resets the runner to the received state and runs the ticks
    // since then.
    prediction.Correct(states.NewestTick(), states.Newest(object.Id()));
}

void PredictedRunners::Remove(NetworkId id) {
    std::erase_if(_predictions, [id](const auto& prediction) { return prediction->RunnerId() == id; });
}

bool PredictedRunners::Has(NetworkId id) const {
    return std::any_of(_predictions.begin(), _predictions.end(),
        [id](const auto& prediction) { return prediction->RunnerId() == id; });
}

void PredictedRunners::EndTick() {
    for (const auto& prediction : _predictions) prediction->EndTick();
}

void PredictedRunners::Correct(ReceivedStates& states) {
    for (const auto& prediction : _predictions)
        prediction->Correct(states.NewestTick(), states.Newest(prediction->RunnerId()));
}

bool PredictedRunners::AreRerunning() const {
    return std::any_of(_predictions.begin(), _predictions.end(),
        [](const auto& prediction) { return prediction->IsRerunning(); });
}

PredictedRunners::ScopedRestore::ScopedRestore(PredictedRunners& runners) : _runners(runners) {
    for (const auto& prediction : runners._predictions)
        _snapshots.emplace_back(prediction->RunnerId(), prediction->TakeSnapshot());
}

PredictedRunners::ScopedRestore::~ScopedRestore() {
    // Matching by id skips runners that were removed in the meantime and leaves newly added ones
    // as they are.
    for (const auto& [runnerId, snapshot] : _snapshots)
        for (const auto& prediction : _runners._predictions)
            if (prediction->RunnerId() == runnerId) prediction->Restore(snapshot);
}

}  // namespace Orvanta
