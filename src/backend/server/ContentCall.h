#pragma once

#include <grpcpp/generic/async_generic_service.h>

#include <string>

#include "assets/OfferedContent.h"
#include "server/ClientQuota.h"

namespace Orvanta::Backend {

// Returns a part of a content file that this backend offers. Needs no account, since clients fetch content
// before they sign in, and doesn't lock CallDispatcher.
class ContentCall final : public grpc::ServerGenericBidiReactor {
public:
    ContentCall(const OfferedContent& content, CallReservation reservation);

private:
    void OnReadDone(bool received) override;
    void OnDone() override { delete this; }
    std::string ReadPart() const;

    const OfferedContent& _content;
    CallReservation _reservation;
    grpc::ByteBuffer _request, _response;
};

}  // namespace Orvanta::Backend
