/*
 * Lays out a behaviour's replicated properties as consecutive ranges of 32-bit words. Constructing
 * a property reserves its words in _initialState, which NetworkObject::JoinSession copies into the
 * object's state before it points _stateWords at the copy. From then until LeaveSession, reads and
 * writes go to that copy; without _stateWords they throw.
 */
#include "network/NetworkBehaviour.h"

#include <stdexcept>

#include "network/NetworkObject.h"
#include "network/session/Session.h"
#include "objects/GameObject.h"

namespace Orvanta {

bool NetworkBehaviour::IsValid() const {
    return IsSpawned() && Object().Active();
}
bool NetworkBehaviour::HasStateAuthority() const {
    return _netObject && _netObject->HasStateAuthority();
}
bool NetworkBehaviour::HasInputAuthority() const {
    return _netObject && _netObject->HasInputAuthority();
}
// Requires a spawned behaviour, unlike the authority checks above, which return false without a
// network object.
NetworkRunner& NetworkBehaviour::Runner() const {
    return _netObject->Runner();
}

const Component* NetworkBehaviour::Whole() const {
    if (_netObject) return _netObject;
    return this;
}

const NetworkInput* NetworkBehaviour::CurrentInput() const {
    return _netObject->GetSession().InputOf(_netObject->InputAuthority());
}

// The offset is taken before the resize: properties of 1 and 3 words get offsets 0 and 1, and the
// next one gets 4.
ReplicatedWords::ReplicatedWords(NetworkBehaviour& owner, PropertyInfo info)
    : _owner(owner),
      _index(uint16_t(owner._properties.size())),
      _offset(uint16_t(owner._initialState.size())) {
    info.Offset = _offset;
    owner._initialState.resize(owner._initialState.size() + info.Words);
    owner._properties.push_back(std::move(info));
}

void ReplicatedWords::FailUnspawned() const {
    const PropertyInfo& info = _owner._properties[_index];
    throw std::logic_error("Error when accessing " + std::string(info.Owner) + "." + info.Name +
                           ". Networked properties can only be accessed when Spawned() has been called.");
}

uint32_t* ReplicatedWords::Write() {
    const uint32_t* const words = Read();
    // Marking before the caller has written is enough, because AppendChangedStates compares the
    // words later.
    if (_owner._netObject) _owner._netObject->MarkStateChanged();
    return const_cast<uint32_t*>(words);
}

bool ReplicatedWords::IsSpawned() const {
    return _owner._stateWords;
}

void ReplicatedWords::Fail(const std::string& problem) const {
    const PropertyInfo& info = _owner._properties[_index];
    throw std::logic_error(std::string(info.Owner) + "." + info.Name + " " + problem);
}

// The pointer lasts only until another property is constructed, since the resize may move the
// vector.
uint32_t* ReplicatedWords::InitialWords() {
    return _owner._initialState.data() + _offset;
}

const char* ReplicatedWords::Name() const {
    return _owner._properties[_index].Name;
}

}  // namespace Orvanta
