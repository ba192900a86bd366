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
NetworkRunner& NetworkBehaviour::Runner() const {
    return _netObject->Runner();
}

const NetworkInput* NetworkBehaviour::Input() const {
    return _netObject->GetSession().InputOf(_netObject->InputAuthority());
}

ReplicatedWords::ReplicatedWords(NetworkBehaviour& owner, PropertyInfo info)
    : _owner(owner),
      _index(uint16_t(owner._properties.size())) {
    info.Offset = uint16_t(owner._start.size());
    owner._start.resize(owner._start.size() + info.Words);
    owner._properties.push_back(std::move(info));
}

uint32_t* ReplicatedWords::Write() {
    const PropertyInfo& info = _owner._properties[_index];
    if (!_owner._words)
        throw std::logic_error("Error when accessing " + std::string(info.Owner) + "." + info.Name +
                               ". Networked properties can only be accessed when Spawned() has been called.");
    return _owner._words + info.Offset;
}

const uint32_t* ReplicatedWords::Read() const {
    return const_cast<ReplicatedWords*>(this)->Write();
}

bool ReplicatedWords::IsSpawned() const {
    return _owner._words;
}

void ReplicatedWords::Fail(const std::string& what) const {
    const PropertyInfo& info = _owner._properties[_index];
    throw std::logic_error(std::string(info.Owner) + "." + info.Name + " " + what);
}

uint32_t* ReplicatedWords::Start() {
    return _owner._start.data() + _owner._properties[_index].Offset;
}

const char* ReplicatedWords::Name() const {
    return _owner._properties[_index].Name;
}

}  // namespace Orvanta
