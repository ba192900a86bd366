#pragma once

#include <grpcpp/generic/async_generic_service.h>

#include <string>

#include "assets/OfferedContent.h"
#include "server/Visitors.h"

namespace Orvanta::Backend {

// Reads a part of what this backend's game adds to the content. It needs no account: whoever comes reads it before having one,
// and no other call waits for it.
class ContentCall final : public grpc::ServerGenericBidiReactor {
public:
    ContentCall(const OfferedContent& content, Visit visit);

private:
    void OnReadDone(bool received) override;
    void OnDone() override { delete this; }
    std::string Answer() const;

    const OfferedContent& _content;
    Visit _visit;
    grpc::ByteBuffer _request, _answer;
};

}  // namespace Orvanta::Backend
