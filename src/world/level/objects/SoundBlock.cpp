#include <algorithm>
#include <array>
#include <cmath>

#include "core/Text.h"
#include "level/format/InteractionSaves.h"
#include "level/objects/PlatformObject.h"
#include "objects/GameObject.h"
#include "ports/Sounds.h"
#include "show/Visual.h"
#include "show/WorldText.h"

namespace Orvanta {

// A step of a giant xylophone: sounds its note when a runner steps on it. Every peer hears whom it sees.
class SoundBlock final : public PlatformObject, public IFromInteractionSave<UserSoundBlockSave> {
    void SetUserData(const UserSoundBlockSave& save) override;
    void OnTriggerEnter(Collider& other) override;

    int _soundID = -1;  // sounds the C of octave 4
    TEMPLATE_FIELDS(_soundID)

    float _pitch = 1;
};
REGISTER_COMPONENT(SoundBlock)

void SoundBlock::SetUserData(const UserSoundBlockSave& save) {
    struct Note {
        char Name;
        float Ratio;  // to the octave's C
    };
    constexpr std::array<Note, 7> scale{{{'C', 1}, {'D', 9 / 8.f}, {'E', 5 / 4.f}, {'F', 4 / 3.f},
        {'G', 3 / 2.f}, {'A', 5 / 3.f}, {'B', 15 / 8.f}}};
    constexpr int highest = 8 * int(scale.size());  // octaves
    const int level = std::clamp(save.PitchLevel, 0, highest), octave = level / int(scale.size());
    const size_t note = size_t(level) % scale.size();
    _pitch = std::ldexp(scale[note].Ratio, octave - 4);
    Object().GetInChildren<Visual>()->Set("note", float(note));
    Object().GetInChildren<WorldText>()->Text = Format("{0}{1}", std::string(1, scale[note].Name), octave);
}

void SoundBlock::OnTriggerEnter(Collider& other) {
    if (!AgentOf(other)) return;
    Sounds->Play(_soundID, Object(), SameClipPlayType::MultiPlay, _pitch);
    Object().GetInChildren<Visual>()->Restart();
}

}  // namespace Orvanta
