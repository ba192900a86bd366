/*
 * Builds map entries for tests: creator "Kim" and name "Tower" give the tag "Kim#0001", the ID
 * "Kim-Tower" and a publishing time of one second.
 */
#pragma once

#include "core/Text.h"
#include "definition/common.pb.h"

namespace Orvanta {

// Returns the entry of a published map.
inline commons::MapEntry MapOf(const char* creator, const char* name, const char* mode = "Main") {
    commons::MapEntry map;
    map.set_creatorid(creator);
    map.set_creatortag(Format("{0}#0001", creator));
    map.set_mapname(name);
    map.set_mapmode(mode);
    map.set_docid(Format("{0}-{1}", creator, name));
    map.mutable_publishdata()->mutable_publisheddate()->set_seconds(1);
    return map;
}

}  // namespace Orvanta
