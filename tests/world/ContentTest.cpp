#include <gtest/gtest.h>

#include "animation/AnimatorDefinition.h"
#include "assets/Assets.h"
#include "core/Peer.h"
#include "objects/SceneContent.h"
#include "objects/templates/Template.h"

namespace Orvanta {
namespace {

template <class T>
void LoadEach() {
    for (const std::string& key : Assets().Keys<T>()) {
        try {
            Assets().Load<T>(key);
        } catch (const std::exception& error) {
            ADD_FAILURE() << error.what();
        }
    }
}

// Wrong names, types and references in the game's own files.
TEST(Content, HasOnlySoundTemplatesScenesAndAnimators) {
    Peer peer;
    const Peer::Scope scope(peer);
    LoadEach<Template>();
    LoadEach<SceneContent>();
    LoadEach<AnimatorDefinition>();
}

}  // namespace
}  // namespace Orvanta
