#pragma once

#include <grpcpp/generic/async_generic_service.h>

#include <memory>
#include <string>

#include "assets/OfferedContent.h"

namespace Orvanta::Backend {

// Reads a part of what this backend's game adds to the content. It needs no account: whoever comes reads it before he has one,
// and no other call waits for it.
class ContentCall final : public grpc::ServerGenericBidiReactor {
public:
    ContentCall(const OfferedContent& content, std::shared_ptr<const void> visit);

private:
    void OnReadDone(bool received) override;
    void OnDone() override { delete this; }
    std::string Answer() const;

    const OfferedContent& _content;
    std::shared_ptr<const void> _visit;
    grpc::ByteBuffer _request, _answer;
};

}  // namespace Orvanta::Backend
