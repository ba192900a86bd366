/*
 * Hands out objects by template name and takes them back for reuse. Acquire prefers an idle object
 * and otherwise gets one from _templates. It notes in _borrowed which list the object belongs to,
 * so Release needs no name.
 */
#include "match/pools/NetworkObjectPool.h"

#include "objects/GameObject.h"
#include "simulation/OV.h"

namespace Orvanta {

NetworkObjectPool::Idle& NetworkObjectPool::IdleOf(std::string_view templateName) {
    const auto known = _idle.find(templateName);
    return known == _idle.end() ? _idle[std::string(templateName)] : known->second;
}

void NetworkObjectPool::MakePool(std::string_view templateName, size_t count) {
    Idle& idle = IdleOf(templateName);
    while (idle.size() < count) {
        GameObject* made = _templates.Acquire(templateName);
        if (!made) return;
        // Release looks the object up in _borrowed, so even a copy made in advance must be entered
        // first.
        _borrowed[made] = &idle;
        made->SetActive(false);
        Release(*made);
    }
}

GameObject* NetworkObjectPool::Acquire(std::string_view templateName) {
    Idle& idle = IdleOf(templateName);
    // This must precede the check for an empty list, so that back() below gives an object that
    // still exists.
    std::erase(idle, nullptr);  // some destroy themselves
    GameObject* object = nullptr;
    if (idle.empty()) {
        object = _templates.Acquire(templateName);
    } else {
        object = idle.back().Get();
        idle.pop_back();
        object->SetParent(nullptr);
        object->SetActive(true);
    }
    if (object) _borrowed[object] = &idle;
    return object;
}

// When the session ends, its launcher may be going too.
void NetworkObjectPool::Release(GameObject& object) {
    if (IEffectPoolManager* effects = OV::EffectPoolManager->Get()) effects->TakeBackFrom(object);
    // The object must come from this pool and be released once for each Acquire, because at()
    // throws if there is no entry.
    Idle& idle = *_borrowed.at(&object);
    _borrowed.erase(&object);
    if (!Alive()) return object.Destroy();
    object.SetParent(&Object());
    idle.push_back(&object);
}

}  // namespace Orvanta
