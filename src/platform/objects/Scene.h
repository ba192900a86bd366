/*
 * Holds the root objects of a scene and searches their trees root by root, so that a match under
 * an earlier root wins.
 */
#pragma once

#include <string>
#include <vector>

#include "objects/GameObject.h"

namespace Orvanta {

// A set of objects that are unloaded together.
class Scene final : public Referable {
public:
    const std::string& Name() const { return _name; }
    const std::vector<GameObject*>& Roots() const { return _roots; }
    GameObject* Find(std::string_view path);

    template <class T>
    T* Get(Inactive inactive = Inactive::Skip) const {
        for (const GameObject* root : _roots)
            if (T* found = root->GetInChildren<T>(inactive)) return found;
        return nullptr;
    }
    template <class T>
    std::vector<T*> GetAll(Inactive inactive = Inactive::Skip) const {
        std::vector<T*> all;
        for (const GameObject* root : _roots)
            for (T* found : root->GetAll<T>(inactive)) all.push_back(found);
        return all;
    }

private:
    friend class GameObject;
    friend class Scenes;

    explicit Scene(std::string name) : _name(std::move(name)) {}
    // Private, because a scene is deleted through DeleteWhenUnpinned, which keeps its memory while
    // it is pinned.
    ~Scene() override = default;

    std::string _name;
    // Destroying a root also removes it from this list, so take the last one until none is left
    // instead of iterating.
    std::vector<GameObject*> _roots;
};

}  // namespace Orvanta
