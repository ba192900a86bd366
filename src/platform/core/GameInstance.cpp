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
        _globals[newest].reset();
    }
}

size_t GameInstance::NewIndex() {
    static size_t next = 0;
    return next++;
}

GameInstance::Global& GameInstance::Make(size_t index, Global* (*make)()) {
    if (index >= _globals.size()) _globals.resize(index + 1);
    std::unique_ptr<Global> newGlobal(make());
    // The global's constructor may run code that uses the same global. Then a nested call of this function
    // has already made it. Keep that one instead of `newGlobal`, because there may be references to it.
    const bool isMadeAlready = _globals[index] != nullptr;
    if (isMadeAlready) return *_globals[index];
    _globals[index] = std::move(newGlobal);
    _creationOrder.push_back(index);
    return *_globals[index];
}

}  // namespace Orvanta
