#include "network/session/ChangeReporter.h"

#include "network/NetworkObject.h"

namespace Orvanta {

void ChangeReporter::Report(std::span<NetworkObject* const> objects) {
    constexpr int mostPasses = 8;
    _objects.assign(objects.begin(), objects.end());
    for (int pass = 0; pass < mostPasses && RunPass(); ++pass) {
    }
}

bool ChangeReporter::RunPass() {
    _words.clear();
    _changed.clear();
    for (const Ref<NetworkObject>& object : _objects)
        if (object && object->IsValid() && object->TakeChanges(_words))
            _changed.push_back({object, object->Id(), object->State().size()});
    const uint32_t* words = _words.data();
    for (const Changed& changed : _changed) {
        if (changed.object && changed.object->IsValid() && changed.object->Id() == changed.id)
            changed.object->ReportChanges(words, words + changed.length);
        words += 2 * changed.length;
    }
    return !_changed.empty();
}

}  // namespace Orvanta
