#pragma once

#include <grpcpp/generic/async_generic_service.h>

#include <string>

#include "assets/OfferedContent.h"
#include "server/ClientQuota.h"

namespace Orvanta::Backend {

// A call that fetches a part of a content file that this backend offers. Clients do that before they sign in,
// so the call needs no account. It doesn't use CallDispatcher, so other calls needn't wait for it.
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
