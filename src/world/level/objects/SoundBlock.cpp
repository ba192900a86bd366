#include <algorithm>

#include "interfaces/Sounds.h"
#include "level/format/InteractionSaves.h"
#include "level/objects/PitchLevel.h"
#include "level/objects/PlatformObject.h"
#include "objects/GameObject.h"
#include "show/Visual.h"
#include "show/WorldText.h"

namespace Orvanta {

// A bar of a giant xylophone, which plays a note when a runner steps on it. Every peer detects by itself when
// a runner steps on it, so the note isn't sent over the network.
class SoundBlock final : public PlatformObject, public IFromInteractionSave<UserSoundBlockSave> {
    void SetUserData(const UserSoundBlockSave& save) override;
    void OnTriggerEnter(Collider& other) override;

    int _soundID = -1;  // the sound of C4, played faster or slower for other notes
    TEMPLATE_FIELDS(_soundID)

    float _pitch = 1;
};
REGISTER_COMPONENT(SoundBlock)

void SoundBlock::SetUserData(const UserSoundBlockSave& save) {
    constexpr int levelsPerOctave = 7, maxLevel = 8 * levelsPerOctave;
    const int level = std::clamp(save.PitchLevel, 0, maxLevel);
    _pitch = GetPitchValueFromPitchLevel(level);
    Object().GetInChildren<Visual>()->Set("note", float(level % levelsPerOctave));
    Object().GetInChildren<WorldText>()->Text = GetPitchNameFromPitchLevel(level);
}

void SoundBlock::OnTriggerEnter(Collider& other) {
    if (!AgentOf(other)) return;
    Sounds->Play(_soundID, Object(), SameClipPlayType::MultiPlay, _pitch);
    Object().GetInChildren<Visual>()->Restart();
}

}  // namespace Orvanta
