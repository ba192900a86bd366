/*
 * Hands out copies of a template and reuses them once they are inactive. The active flag is the
 * only record of use, so a caller must activate a copy before it calls Get again, or it receives
 * the same copy twice.
 */
#include "show/InstancePool.h"

#include "objects/GameObject.h"

namespace Orvanta {

InstancePool::InstancePool(Asset<Template> original, size_t initialCopies, GameObject* parent)
    : _original(std::move(original)),
      _parent(parent) {
    for (size_t i = 0; i < initialCopies; ++i) CreateCopy();
}

GameObject& InstancePool::Get() {
    // A copy destroyed elsewhere leaves a null Ref here, which the loop below would dereference.
    std::erase_if(_copies, [](const Ref<GameObject>& copy) { return !copy; });
    for (const Ref<GameObject>& copy : _copies)
        if (!copy->ActiveSelf()) return *copy;
    return CreateCopy();
}

std::vector<GameObject*> InstancePool::InUse() const {
    std::vector<GameObject*> used;
    for (const Ref<GameObject>& copy : _copies)
        if (copy && copy->ActiveSelf()) used.push_back(copy.Get());
    return used;
}

void InstancePool::Clear() {
    for (const Ref<GameObject>& copy : _copies)
        if (copy) copy->DestroyNow();
    _copies.clear();
}

GameObject& InstancePool::CreateCopy() {
    GameObject& copy =
        _original->Create(_parent.Get(), [](GameObject& prepared) { prepared.SetActive(false); });
    _copies.push_back(&copy);
    return copy;
}

}  // namespace Orvanta
