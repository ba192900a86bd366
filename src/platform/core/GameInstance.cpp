#include "core/GameInstance.h"

#include <stdexcept>

namespace Orvanta {

void GameInstance::FailWithoutInstance() {
    throw std::logic_error("no GameInstance is current: create a GameInstance::Scope first");
}

GameInstance::Scope::Scope(GameInstance& instance) : _previous(_current) {
    _current = &instance;
}
GameInstance::Scope::~Scope() {
    _current = _previous;
}

GameInstance::~GameInstance() {
    const Scope scope(*this);
    while (!_creationOrder.empty()) {
        const size_t newest = _creationOrder.back();
        _creationOrder.pop_back();
        _values[newest].reset();
    }
}

size_t GameInstance::NewIndex() {
    static size_t next = 0;
    return next++;
}

GameInstance::Value& GameInstance::Make(size_t index, Value* (*make)()) {
    if (index >= _values.size()) _values.resize(index + 1);
    std::unique_ptr<Value> newValue(make());
    // The value's constructor may run code that uses the same value. Then a nested call of this function has
    // already made the value. Keep that one instead of `newValue`, because there may be references to it.
    const bool isMadeAlready = _values[index] != nullptr;
    if (isMadeAlready) return *_values[index];
    _values[index] = std::move(newValue);
    _creationOrder.push_back(index);
    return *_values[index];
}

}  // namespace Orvanta
