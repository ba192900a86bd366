#include "network/prediction/PredictedRunners.h"

#include "network/NetworkObject.h"
#include "network/session/ReceivedStates.h"
#include "objects/GameObject.h"

namespace Orvanta {

void PredictedRunners::Add(NetworkObject& object, SessionClock& clock, ReceivedStates& states) {
    auto* step = object.Object().GetInChildren<AnyMovementStep>(Inactive::Include);
    if (!step || !object.IsPredicted()) return;
    Prediction& prediction = *_predictions.emplace_back(std::make_unique<Prediction>(object, *step, clock));
    prediction.Correct(states.NewestTick(), states.Newest(object.Id()));
}

void PredictedRunners::Remove(NetworkId id) {
    std::erase_if(_predictions, [id](const auto& prediction) { return prediction->Runner() == id; });
}

bool PredictedRunners::Has(NetworkId id) const {
    return std::any_of(_predictions.begin(), _predictions.end(),
        [id](const auto& prediction) { return prediction->Runner() == id; });
}

void PredictedRunners::EndTick() {
    for (const auto& prediction : _predictions) prediction->EndTick();
}

void PredictedRunners::Correct(ReceivedStates& states) {
    for (const auto& prediction : _predictions)
        prediction->Correct(states.NewestTick(), states.Newest(prediction->Runner()));
}

bool PredictedRunners::AreRerunning() const {
    return std::any_of(_predictions.begin(), _predictions.end(),
        [](const auto& prediction) { return prediction->IsRerunning(); });
}

PredictedRunners::Untouched::Untouched(PredictedRunners& runners) : _runners(runners) {
    for (const auto& prediction : runners._predictions)
        _before.emplace_back(prediction->Runner(), prediction->Look());
}

PredictedRunners::Untouched::~Untouched() {
    for (const auto& [runner, before] : _before)
        for (const auto& prediction : _runners._predictions)
            if (prediction->Runner() == runner) prediction->PutBack(before);
}

}  // namespace Orvanta
