#include <cstdio>

#include "assets/Assets.h"
#include "core/Files.h"
#include "core/Peer.h"
#include "core/Text.h"
#include "sound/AudioClip.h"
#include "sound/files/SoundFiles.h"

using namespace Orvanta;

int main(int count, char** arguments) {
    Peer peer;
    const Peer::Scope scope(peer);
    for (const std::string& key : Assets().Keys<AudioClip>()) {
        const Asset<AudioClip> clip = Assets().Load<AudioClip>(key);
        if (count > 1) ReplaceFile(Format("{0}/{1}.wav", arguments[1], clip->Name), WriteWav(*clip));
        std::printf("%-24s %6.2f s\n", key.c_str(), clip->Length());
    }
}
